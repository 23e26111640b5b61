import { isOn, pelDoisNullVux } from '@/core'
import type { ShopKind } from '../orders/payment'
import type { MallGoods } from './record'

/** What somebody wants with goods; choosing a variant comes before the other two. */
export type Purpose = 'buy' | 'cart' | 'choose'

/** What differs between goods of the operator's mall and those of shops nearby. */
export interface Seller {
  type: ShopKind
  /** The letter of its goods. */
  letter: string
  /** Where the server tells of the goods, and how it wants to have their id. */
  details: string
  idField: string
  settlement: 'mall/pay-mall' | 'o2o/pay-o2o'
  storefront: 'mall/mall-shop' | 'o2o/o2o-shop'
  /** Why the user can't have these goods; nothing when they can. */
  objection: (goods: MallGoods, purpose: Purpose) => string | undefined
}

const isSoldOut = ({ stock }: MallGoods) => Number(stock) < 1

function objectionOfMall(goods: MallGoods, purpose: Purpose) {
  if (purpose === 'choose') return
  if (isSoldOut(goods)) return '没有库存'
  // Goods that raise the member level are there for everybody.
  if (goods.buy_upgrade !== undefined && goods.buy_upgrade !== null) return
  if (isOn(goods.purchaseLimitation) && Number(goods.buyTime) < 1) return '购物次数已用完'
  if (isOn(goods.xianzhi) && pelDoisNullVux(goods.quanxian))
    return purpose === 'buy' ? '升级等级才可购买' : '升级等级才可添加购物车'
}

/** The cart of the shops nearby is stricter than buying at once: there the level counts even where goods have no limit. */
function objectionOfShop(goods: MallGoods, purpose: Purpose) {
  const hasChoice = Boolean(goods.attr?.length)
  const isBarred = pelDoisNullVux(goods.quanxian) && (purpose !== 'buy' || hasChoice || isOn(goods.xianzhi))
  if (purpose === 'buy' && isSoldOut(goods)) return '没有库存'
  if (isBarred) return '等级不足'
  if (purpose === 'cart' && !hasChoice && isSoldOut(goods)) return '该商品已售空'
}

export const sellers: Record<ShopKind, Seller> = {
  mall: {
    type: 'mall',
    letter: 'Z',
    details: 'mall_goods_details',
    idField: 'goods_id',
    settlement: 'mall/pay-mall',
    storefront: 'mall/mall-shop',
    objection: objectionOfMall,
  },
  o2o: {
    type: 'o2o',
    letter: 'O',
    details: 'o2o_details/index',
    idField: 'goodsid',
    settlement: 'o2o/pay-o2o',
    storefront: 'o2o/o2o-shop',
    objection: objectionOfShop,
  },
}
