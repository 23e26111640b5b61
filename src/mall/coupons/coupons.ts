import { H, paramOf } from '@/engine/page'
import { isOn, send, useResource, type Value } from '@/core'
import { toast, useOnceEach } from '@/kit'
import type { MallCoupon } from './record'

/** The parameters of the two coupon popups. */
export interface CouponsParam {
  shopType: 'mall' | 'o2o'
  /** `order`: the user chooses one of their own coupons for an order. Otherwise they claim new ones. */
  type?: 'order'
  goodsId?: Value
  storeId?: Value
  /** The user's coupons that other lines of the order use already, separated by commas. */
  holdids?: string
}

/** The endpoints for the user's own coupons that fit a line of an order. */
const ownCoupons = { mall: 'mall_order_settlement/discounts', o2o: 'o2o_order_settlement/discounts' }

/** The coupons of this popup, and what a tap on one does. */
export function useCoupons() {
  const {
    shopType,
    type,
    goodsId = '',
    storeId = '',
    holdids = '',
  } = paramOf('mall/mall-goods-coupon', 'mall/mall-shop-coupon')
  const isOrder = type === 'order'
  const { busy, once } = useOnceEach()

  const [url, fields] = isOrder
    ? [ownCoupons[shopType], { goodId: goodsId, holdids }]
    : ['Mall_Goods_Details/couponList', { shoptype: shopType, store_id: storeId, goods_id: goodsId }]
  const coupons = useResource<MallCoupon[]>(url, fields, { read: ({ code, data }) => (code === 1 ? data : undefined) })

  async function take(coupon: MallCoupon) {
    if (isOn(coupon.draw)) return H.toast(`优惠券限领${coupon.user_number}张`)
    const fields = { shoptype: shopType, coupon_id: coupon.id, goods_id: goodsId }
    const reply = await send<{ suc: Value }>('Mall_Goods_Details/couponReceive', fields, 'GET')
    if (!reply) return
    toast.success(reply.msg, 1000)
    if (Number(reply.data.suc) === 0) coupon.draw = 1
  }

  function tap(coupon: MallCoupon, leave: () => void) {
    if (!isOrder) return once(coupon.id, () => take(coupon))
    H.answer('uselCoupon', { coupon })
    leave()
  }

  return { coupons, isOrder, busy, tap }
}
