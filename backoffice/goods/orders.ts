import { userByUid, type User } from '../accounts/users.ts'
import { absolute } from '../core/addresses.ts'
import { endpoints, forUser, ok, refuse } from '../endpoints.ts'
import { slice, type Office } from '../office.ts'
import { taobaoOrder } from '../partners/taobao.ts'
import { bookOrder, subsidyAt } from '../trade/affiliate.ts'
import { trade } from '../trade/state.ts'
import { findGoods, type Goods } from './catalogue.ts'
import { goodsAt } from './addresses.ts'
import { own } from '../own.ts'
import { platforms, type Letter } from './platforms.ts'

/** A coupon that a user took on a platform. */
interface CouponTaking {
  uid: number
  letter: Letter
  goodsId: string
  time: number
}

const books = slice('platform-users', () => ({
  coupons: [] as CouponTaking[],
  /** Who lets PDD count their purchases for the operator. */
  pddAuthorised: [] as number[],
}))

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
export const masked = (name: string) => {
  const letters = [...name]
  return letters.length > 1 ? `${letters[0]}***${letters.at(-1)}` : name
}

export const affiliateOrders = endpoints({
  'order_log_get_request/addOrder': forUser(({ office, user, fields: { goods_order: order = '' } }) => {
    const { url = '' } = taobaoOrder(office, order) ?? {}
    const goods = goodsAt(url)
    if (!goods || trade(office).orders.some(({ number }) => number === order)) return refuse('订单不存在或已提交')
    bookOrder(office, user, goods, order, { subsidy: subsidyAt(office, user, goods, url) })
    return ok('', '订单已提交，返利将在确认收货后到账')
  }),

  /** Who bought or took a coupon within the last hour; of one goods only, when the call names it. */
  'goods_details/fictitiousCoupon'({ office, siteUrl, fields: { goodsid } }) {
    const orders = trade(office)
      .orders.filter(({ source }) => own(platforms, source))
      .map(({ uid, source, goodsId, since }) => ({
        type: 'order',
        uid,
        letter: source,
        goodsId,
        time: since.paid ?? 0,
      }))
    const coupons = books(office).coupons.map((taken) => ({ type: 'coupon', ...taken }))
    const news = [...orders, ...coupons]
      .filter(({ time, goodsId }) => time > office.seconds() - newsLasts && (!goodsid || goodsId === goodsid))
      .sort((one, other) => other.time - one.time)
      .slice(0, mostNews)
    return ok(
      news.flatMap((event) => {
        const user = userByUid(office, event.uid)
        if (!user) return []
        const { type, letter: shop_type, goodsId: goods_id } = event
        const platform = own(platforms, shop_type)
        const title = platform && findGoods(platform.type, goods_id)?.shortTitle
        const what = { type, shop_type, goods_id, title }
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
