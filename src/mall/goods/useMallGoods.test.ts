import { expect, it } from 'vitest'
import type { MallGoods } from './record'
import { objection } from './useMallGoods'

const limited = { stock: 3, purchaseLimitation: 1, buyTime: 0 }
const gated = { stock: 3, xianzhi: 1, quanxian: 0 }

it.each<[string, MallGoods, string | undefined]>([
  ['sold out', { ...limited, stock: '0' }, '没有库存'],
  ['bought too often', limited, '购物次数已用完'],
  ['for higher levels', gated, '升级等级才可购买'],
  ['there for everybody, as they raise the level', { ...limited, ...gated, buy_upgrade: 0 }, undefined],
  ['all right', { ...limited, buyTime: 1 }, undefined],
])('goods are %s', (_, goods, refusal) => {
  expect(objection(goods, 'buy')).toBe(refusal)
})
