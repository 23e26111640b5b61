import type { User } from '../accounts/users.ts'
import { endpoints, forUser, ok, refuse, type Call } from '../endpoints.ts'
import { yuan } from '../money.ts'
import type { Office } from '../office.ts'
import { nextId, trade, type Coupon, type Holding } from '../trade/state.ts'
import { couponsFor, findCoupon } from './coupon-book.ts'
import { findMallGoods, findStore } from './shelves.ts'
import { type MallGoods, type ShopLetter } from './goods.ts'

const letterOf = (shopType: string | undefined): ShopLetter => (shopType === 'o2o' ? 'O' : 'Z')

export const holdingsOf = (office: Office, { uid }: User) =>
  trade(office).holdings.filter((holding) => holding.uid === uid)

/** Some are offered anew each month, under the same id. */
const isOf =
  ({ id, start }: Coupon) =>
  (holding: Holding) =>
    holding.coupon.id === id && holding.time >= start

const taken = (office: Office, user: User, coupon: Coupon) => holdingsOf(office, user).filter(isOf(coupon)).length

/** How many are left for everybody. */
export const couponsLeft = (office: Office, coupon: Coupon) =>
  coupon.count - trade(office).holdings.filter(isOf(coupon)).length

/** Gives a user a coupon. Returns how many more they may take; nothing when they have had all theirs. */
export function takeCoupon(office: Office, user: User, coupon: Coupon): number | undefined {
  const { holdings } = trade(office)
  const left = coupon.each - taken(office, user, coupon)
  if (left <= 0 || couponsLeft(office, coupon) <= 0) return
  holdings.push({ id: nextId(holdings), uid: user.uid, coupon, time: office.seconds() })
  return left - 1
}

/** Whether a coupon can be spent on these goods now. */
export const isGoodFor = (office: Office, { order, coupon }: Holding, { letter, id, store }: MallGoods) =>
  order === undefined &&
  coupon.letter === letter &&
  coupon.end >= office.seconds() &&
  (!coupon.goodsId || coupon.goodsId === id) &&
  (!coupon.storeId || coupon.storeId === store.id)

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
  return couponsFor(office, findStore(office, fields.store_id) ?? goods?.store, goods && [goods])
}

/** What a buyer can spend on a line of a settlement, but for the coupons that are on it already. */
const spendable = (letter: ShopLetter) =>
  forUser(({ office, user, fields: { goodId, holdids = '' } }) => {
    const goods = findMallGoods(office, letter, goodId)
    if (!goods) return refuse('商品已下架')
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
    const coupon = findCoupon(office, letterOf(fields.shoptype), fields.coupon_id)
    if (!coupon || couponsLeft(office, coupon) <= 0) return refuse('优惠券已领完')
    const left = takeCoupon(office, user, coupon)
    return left === undefined ? refuse(`优惠券限领${coupon.each}张`) : ok({ suc: left }, '领取成功')
  }),

  'mall_order_settlement/discounts': spendable('Z'),
  'o2o_order_settlement/discounts': spendable('O'),
})
