import { base } from '../core/settings.ts'
import { invitationAddress } from '../core/addresses.ts'
import { endpoints, forUser, ok, refuse, type UserCall } from '../endpoints.ts'
import { decoded } from '../goods/links.ts'
import { codeFrame } from '../goods/share.ts'
import { hasDone } from '../once.ts'
import { own } from '../own.ts'
import { signature } from '../partners/keys.ts'
import { isKept, issuePayment, paymentOf } from '../partners/payment.ts'
import { couponAccount, signedQuery, taskWall } from '../partners/sites/accounts.ts'
import { services } from '../partners/sites/offers.ts'
import { partnerOrder, partnerOrderPaid } from '../partners/sites/orders.ts'

/** Prepares the payment of an order on a partner's page. The price comes from the partner's order, not from the call. */
function payment({ office, fields }: UserCall) {
  const order = partnerOrder(office, fields.order)
  if (!order || order.isPaid) return
  return issuePayment(office, {
    amountInCents: order.cents,
    title: order.title,
    booking: partnerOrderPaid({ id: fields.order }),
  })
}

const noOrder = () => refuse('订单不存在或已支付')

/** The task wall. On an iPhone its apps come from the store, on other phones as packages. */
const tasks = forUser(({ office, siteUrl, user, fields }) =>
  ok(siteUrl + taskWall(office, user, fields.type === '1' ? 'store' : 'package')),
)

/** The services of the Taobao group, by the `type` that the app sends. */
const promotions = {
  food: { page: 'eleme', to: '外卖红包', title: '外卖红包', subtitle: '每天都能领', emoji: 'takeout-box', hue: 205 },
  travel: { page: 'fliggy', to: '旅行红包', title: '说走就走', subtitle: '机票门票都返利', emoji: 'airplane', hue: 38 },
  mouth: { page: 'koubei', to: '口碑红包', title: '吃喝玩乐', subtitle: '5折起', emoji: 'red-envelope', hue: 8 },
}

const promotionOf = ({ type, isios }: Record<string, string>) =>
  own(promotions, type) ?? (isios === undefined ? promotions.travel : promotions.food)

export const webPages = endpoints({
  'outside_pay/getwxInfo': forUser((call) => {
    const prepared = payment(call)
    return prepared ? ok(prepared.wechat) : noOrder()
  }),

  'outside_pay/getzhiInfo': forUser((call) => {
    const prepared = payment(call)
    return prepared ? ok(prepared.alipay) : noOrder()
  }),

  /**
   * Whether a payment was booked: at a provider by its `order`, within the app by the `mark` of its `call`. A phone asks
   * this if it got no answer to the payment.
   */
  'outside_pay/isPaid': forUser(({ office, user, fields: { order = '', call, mark } }) => {
    if (call && mark) return ok(hasDone(office, user, call, mark) ? 1 : 0)
    const { payment } = paymentOf(office, order) ?? {}
    return ok(payment && isKept(payment) ? 1 : 0)
  }),

  /** The address of the fuel partner's page. */
  tuanyou: forUser(({ siteUrl, user }) => ok(`${siteUrl}partners/fuel?from=${user.uid}`)),

  /** The page of one offer of the coupon partner, or the list if there is no offer with that number. */
  'huodong/taoquan': forUser(({ office, siteUrl, user, fields }) => {
    const index = Number(fields.id) - 1
    const query = signedQuery(couponAccount(office), user.uid, office.now())
    const page = services.coupons.offers[index] ? `offers/${index}` : `seller/app/classify?${query}`
    return ok(`${siteUrl}partners/coupons/${page}`)
  }),

  /** The address of a platform's campaign, with the user's id, so that purchases there count for the user. */
  'huodong/index': forUser(({ siteUrl, user, fields }) => {
    const path = /\/?(partners\/shop\/[\w/]+)/.exec(decoded(fields.url))?.[1]
    return path ? ok(`${siteUrl}${path}?from=${user.uid}`) : refuse('活动已结束')
  }),

  'douyou/getUrl': tasks,
  'douyou/juxiangGetUrl': tasks,

  'alipay_red_packet/index': forUser((call) => {
    const { office, siteUrl, user, fields } = call
    const { page, ...poster } = promotionOf(fields)
    const link = `partners/services/${page}?from=${user.uid}`
    const code = `￥${signature(office, `${page}:${user.uid}`).slice(0, 11)}￥`
    return ok({
      url: siteUrl + link,
      taokouling: code,
      ...codeFrame(call),
      img: siteUrl + invitationAddress({ ...poster, name: user.username, code, link }),
      appname: base(office).name,
    })
  }),
})
