import { isOn, pelDoisNullVux } from '@/core'
import type { ShopKind } from '../orders/payment'
import type { MallGoods } from './record'

/** What the user wants to do with goods. `choose` is opening the variants, before buying or adding to the cart. */
export type Purpose = 'buy' | 'cart' | 'choose'

/** What differs between goods of the operator's mall and of local shops. */
export interface Seller {
  type: ShopKind
  /** The letter with which the server marks this kind of goods. */
  letter: string
  /** The endpoint for the goods. */
  details: string
  /** The endpoint's name for the id of the goods. */
  idField: string
  settlement: 'mall/pay-mall' | 'o2o/pay-o2o'
  storefront: 'mall/mall-shop' | 'o2o/o2o-shop'
  /** Why the user can't do this with the goods. `undefined` if they can. */
  objection: (goods: MallGoods, purpose: Purpose) => string | undefined
}

const isSoldOut = ({ stock }: MallGoods) => Number(stock) < 1

function objectionOfMall(goods: MallGoods, purpose: Purpose) {
  if (purpose === 'choose') return
  if (isSoldOut(goods)) return '没有库存'
  // All users may buy goods that raise the member level.
  if (goods.buy_upgrade !== undefined && goods.buy_upgrade !== null) return
  if (isOn(goods.purchaseLimitation) && Number(goods.buyTime) < 1) return '购物次数已用完'
  if (isOn(goods.xianzhi) && pelDoisNullVux(goods.quanxian))
    return purpose === 'buy' ? '升级等级才可购买' : '升级等级才可添加购物车'
}

/**
 * For the cart of local shops the member level always counts. For buying at once it counts only if the goods have
 * variants or a level limit.
 */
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
