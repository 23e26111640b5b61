import { expect, it } from 'vitest'
import type { ShopKind } from '../orders/payment'
import type { MallGoods } from './record'
import { sellers, type Purpose } from './sellers'

const limited = { stock: 3, purchaseLimitation: 1, buyTime: 0 }
const gated = { stock: 3, xianzhi: 1, quanxian: 0 }
const choice = { attr: [['温度', '少冰']] }

it.each<[string, ShopKind, Purpose, MallGoods, string | undefined]>([
  ['sold out', 'mall', 'buy', { ...limited, stock: '0' }, '没有库存'],
  ['bought too often', 'mall', 'buy', limited, '购物次数已用完'],
  ['for higher levels', 'mall', 'buy', gated, '升级等级才可购买'],
  [
    'allowed for all users, as they raise the level',
    'mall',
    'buy',
    { ...limited, ...gated, buy_upgrade: 0 },
    undefined,
  ],
  ['allowed', 'mall', 'buy', { ...limited, buyTime: 1 }, undefined],
  ['sold out at a local shop', 'o2o', 'buy', { stock: 0, quanxian: 1 }, '没有库存'],
  ['sold out at a local shop, when added to the cart', 'o2o', 'cart', { stock: 0, quanxian: 1 }, '该商品已售空'],
  ['for higher levels at a local shop', 'o2o', 'buy', gated, '等级不足'],
  ['without a level limit, so all users can buy them', 'o2o', 'buy', { stock: 3, quanxian: 0 }, undefined],
  ['without a level limit, but not allowed in the cart', 'o2o', 'cart', { stock: 3, quanxian: 0 }, '等级不足'],
  ['for higher levels, when opening the variants', 'o2o', 'choose', { ...choice, stock: 3, quanxian: 0 }, '等级不足'],
  ['perhaps still available in another variant', 'o2o', 'cart', { ...choice, stock: 0, quanxian: 1 }, undefined],
])('goods are %s', (_, seller, purpose, goods, refusal) => {
  expect(sellers[seller].objection(goods, purpose)).toBe(refusal)
})
