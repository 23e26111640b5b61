import { userByUid, type User } from '../accounts/users.ts'
import { addEstimate } from '../core/earnings.ts'
import { absolute } from '../core/addresses.ts'
import { endpoints, forUser, ok, refuse } from '../endpoints.ts'
import { slice, type Office } from '../office.ts'
import { taobaoOrder } from '../partners/taobao.ts'
import { finalPrice, type Goods } from './catalogue.ts'
import { commissionFor } from './commission.ts'
import { goodsAt } from './links.ts'
import type { Letter } from './platforms.ts'

/** An order that a user placed on an outside platform. Money is in cents. */
export interface AffiliateOrder {
  /** The platform's number. */
  order: string
  uid: number
  letter: Letter
  goodsId: string
  paid: number
  /** What the user will get for it. */
  expected: number
  state: 'payment' | 'complete' | 'failure' | 'refund'
  /** Seconds. */
  time: number
}

/** A coupon that a user took on a platform. */
interface CouponTaking {
  uid: number
  letter: Letter
  goodsId: string
  time: number
}

const books = slice('affiliate', () => ({
  orders: [] as AffiliateOrder[],
  coupons: [] as CouponTaking[],
  /** Who lets PDD count their purchases for the operator. */
  pddAuthorised: [] as number[],
}))

/** The newest first. */
export const ordersOf = (office: Office, { uid }: User) =>
  books(office)
    .orders.filter((order) => order.uid === uid)
    .reverse()

export function bookOrder(office: Office, user: User, goods: Goods, order: string): AffiliateOrder {
  const paid = finalPrice(goods)
  const expected = goods.compared ? 0 : commissionFor(user, { paid, rate: goods.rate }).own
  const time = office.seconds()
  const booked = {
    order,
    uid: user.uid,
    letter: goods.letter,
    goodsId: goods.id,
    paid,
    expected,
    state: 'payment' as const,
    time,
  }
  books(office).orders.push(booked)
  addEstimate(office, { uid: user.uid, cents: expected, time, order })
  return booked
}

export const hasCoupon = (office: Office, user: User | undefined, { letter, id }: Goods) =>
  books(office).coupons.some((taken) => taken.uid === user?.uid && taken.letter === letter && taken.goodsId === id)

export function takeCoupon(office: Office, user: User, goods: Goods) {
  if (!goods.coupon || hasCoupon(office, user, goods)) return
  books(office).coupons.push({ uid: user.uid, letter: goods.letter, goodsId: goods.id, time: office.seconds() })
}

export const isPddAuthorised = (office: Office, user: User | undefined) =>
  user !== undefined && books(office).pddAuthorised.includes(user.uid)

export function authorisePdd(office: Office, user: User) {
  if (!isPddAuthorised(office, user)) books(office).pddAuthorised.push(user.uid)
}

const newsLasts = 60 * 60
const mostNews = 20

/** Names are never sent whole: nobody agreed to be named to strangers. */
const masked = (name: string) => {
  const letters = [...name]
  return letters.length > 1 ? `${letters[0]}***${letters.at(-1)}` : name
}

export const affiliateOrders = endpoints({
  'order_log_get_request/addOrder': forUser(({ office, user, fields: { goods_order: order = '' } }) => {
    const goods = goodsAt(taobaoOrder(office, order)?.url ?? '')
    if (!goods || books(office).orders.some((known) => known.order === order)) return refuse('订单不存在或已提交')
    bookOrder(office, user, goods, order)
    return ok('', '订单已提交，返利将在确认收货后到账')
  }),

  /** Who bought or took a coupon within the last hour; of one goods only, when the call names it. */
  'goods_details/fictitiousCoupon'({ office, siteUrl, fields: { goodsid } }) {
    const { orders, coupons } = books(office)
    const news = [...orders, ...coupons]
      .filter(({ time, goodsId }) => time > office.seconds() - newsLasts && (!goodsid || goodsId === goodsid))
      .sort((one, other) => other.time - one.time)
      .slice(0, mostNews)
    return ok(
      news.flatMap((event) => {
        const user = userByUid(office, event.uid)
        if (!user) return []
        const { letter: shop_type, goodsId: goods_id } = event
        const what = { type: 'order' in event ? 'order' : 'coupon', shop_type, goods_id }
        return [
          {
            name: masked(user.username),
            image: absolute(siteUrl, user.avatar),
            time: office.seconds() - event.time,
            ...what,
          },
        ]
      }),
    )
  },
})
