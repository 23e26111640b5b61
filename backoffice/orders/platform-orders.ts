import { hidesOrders, masked, userByUid, type User } from '../accounts/users.ts'
import { absolute } from '../core/addresses.ts'
import { endpoints, forUser, ok, refuse } from '../endpoints.ts'
import { goodsAt } from '../goods/addresses.ts'
import { findGoods } from '../goods/catalogue.ts'
import { couponsTaken } from '../goods/platform-users.ts'
import { platforms } from '../goods/platforms.ts'
import type { Office } from '../office.ts'
import { own } from '../own.ts'
import { taobaoOrder } from '../partners/taobao.ts'
import { bookOrder, subsidyAt } from '../trade/affiliate.ts'
import { trade } from '../trade/state.ts'

const newsLasts = 60 * 60
const mostNews = 20

/** An order that was placed at Taobao, with the subsidy that the user could have at that time. */
export function placedAtTaobao(office: Office, user: User, number: string) {
  const { url = '', time } = taobaoOrder(office, number) ?? {}
  const goods = goodsAt(url)
  if (!goods) return
  const subsidy = office.at(time ? time * 1000 : office.now(), () => subsidyAt(office, user, goods, url))
  return { goods, time, subsidy }
}

export const platformOrders = endpoints({
  'order_log_get_request/addOrder': forUser(({ office, user, fields: { goods_order: order = '' } }) => {
    const placed = placedAtTaobao(office, user, order)
    if (!placed || trade(office).orders.some(({ number }) => number === order)) return refuse('订单不存在或已提交')
    bookOrder(office, user, placed.goods, order, placed)
    return ok('', '订单已提交，返利将在确认收货后到账')
  }),

  /** The users who have bought goods or taken a coupon within the last hour. With `goodsid` only for these goods. */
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
    const coupons = couponsTaken(office).map((taken) => ({ type: 'coupon', ...taken }))
    const news = [...orders, ...coupons]
      .filter(({ time, goodsId }) => time > office.seconds() - newsLasts && (!goodsid || goodsId === goodsid))
      .sort((one, other) => other.time - one.time)
      .slice(0, mostNews)
    return ok(
      news.flatMap((event) => {
        const user = userByUid(office, event.uid)
        if (!user || hidesOrders(user, event.letter)) return []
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
