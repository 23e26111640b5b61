/*
 * Lists the coupons on offer for goods or a store, lets a user take one, and finds those that fit
 * one line of a settlement. The letter comes from `shoptype` in the first two cases, but is fixed
 * by the endpoint in a settlement. `couponRecord` shapes the answers here and in the wallet, so a
 * changed key changes both.
 */
import { endpoints, forUser, ok, refuse, type Call } from '../endpoints.ts'
import { yuan } from '../money.ts'
import { couponsLeft, holdingsOf, isGoodFor, takeCoupon, taken } from '../trade/holdings.ts'
import type { Coupon } from '../trade/state.ts'
import { couponsFor, offeredCoupon } from '../wares/coupon-book.ts'
import { findMallGoods, findStore } from '../wares/shelves.ts'
import type { ShopLetter } from '../wares/goods.ts'

const letterOf = (shopType: string | undefined): ShopLetter => (shopType === 'o2o' ? 'O' : 'Z')

export const couponRecord = (coupon: Coupon) => ({
  id: coupon.id,
  name: coupon.name,
  type: coupon.type,
  goods_id: coupon.goodsId,
  store_id: coupon.storeId,
  offset_price: yuan(coupon.off),
  least_price: yuan(coupon.from),
  start_time: coupon.start,
  end_time: coupon.end,
  number: coupon.count,
  user_number: coupon.each,
})

function offered({ office, fields }: Call): Coupon[] {
  const letter = letterOf(fields.shoptype)
  const goods = findMallGoods(office, letter, fields.goods_id)
  // A store named by the call wins over the store of the goods. Without goods the last argument is
  // undefined, not an empty list.
  return couponsFor(office, findStore(office, fields.store_id) ?? goods?.store, goods && [goods])
}

/** The user's coupons for one line of a settlement, without those that other lines use. */
const usableCoupons = (letter: ShopLetter) =>
  forUser(({ office, user, fields: { goodId, holdids = '' } }) => {
    const goods = findMallGoods(office, letter, goodId)
    if (!goods) return refuse('商品已下架')
    // '12,15' splits into strings, and a Set does not match the number 12 with '12', so the filter
    // turns each holding id into a string.
    const others = new Set(holdids.split(','))
    return ok(
      holdingsOf(office, user)
        .filter((holding) => !others.has(String(holding.id)) && isGoodFor(office, holding, goods))
        .map(({ id, coupon }) => ({ ...couponRecord(coupon), hold_id: id })),
    )
  })

export const coupons = endpoints({
  'mall_goods_details/couponList': (call) =>
    ok(
      offered(call).map((coupon) => ({
        ...couponRecord(coupon),
        draw: call.user && taken(call.office, call.user, coupon) >= coupon.each ? 1 : 0,
      })),
    ),

  'mall_goods_details/couponReceive': forUser(({ office, user, fields }) => {
    const coupon = offeredCoupon(office, letterOf(fields.shoptype), fields.coupon_id)
    // This comes before `takeCoupon`, whose undefined is reported as the personal limit.
    if (!coupon || couponsLeft(office, coupon) <= 0) return refuse('优惠券已领完')
    // Compared with undefined because a result of 0 still counts as a success.
    const left = takeCoupon(office, user, coupon)
    return left === undefined ? refuse(`优惠券限领${coupon.each}张`) : ok({ suc: left }, '领取成功')
  }),

  'mall_order_settlement/discounts': usableCoupons('Z'),
  'o2o_order_settlement/discounts': usableCoupons('O'),
})
