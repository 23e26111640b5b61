import { officialUid, userByUid } from '../../accounts/users.ts'
import { invitationAddress } from '../../core/addresses.ts'
import { numbered } from '../../core/numbered.ts'
import { escaped } from '../../drawing/svg.ts'
import { endpoints, forUser, ok, refuse, type Call, type Endpoint } from '../../endpoints.ts'
import { findGoods } from '../../goods/catalogue.ts'
import { goodsLink } from '../../goods/links.ts'
import { page } from '../../core/paging.ts'
import { card, pictureAddress } from '../../goods/records.ts'
import { yuan } from '../../money.ts'
import { ordersOf } from '../../trade/orders.ts'
import type { Order, State } from '../../trade/state.ts'
import { own } from '../../own.ts'
import {
  admitted,
  campaignLink,
  claim,
  claimOf,
  offerFor,
  offersOf,
  periodOf,
  eligibilityOf,
  type Campaign,
  type Offer,
  type Period,
} from './campaigns.ts'

const giftRules = numbered(
  '每期淘礼金数量有限，先到先得，领完即止。',
  '领取后在淘宝下单，付款时自动抵扣。',
  '每件商品每期限领一次，当期未使用自动失效。',
)

const refundRules = numbered(
  '点击“领取补贴”前往淘宝下单，按页面价格付款。',
  '确认收货并结算后，补贴金额自动返还到余额。',
  '退款或失效的订单不返补贴。',
)

/** The poster of the campaign, with the invitation code of the user who shares it. */
function sharePicture({ office, siteUrl, user = userByUid(office, officialUid)! }: Call) {
  const words = { title: '淘礼金 免费领', subtitle: '领取后下单立减，先到先得', emoji: 'wrapped-gift', hue: 12 }
  return siteUrl + invitationAddress({ ...words, name: user.username, code: user.inviteCode })
}

const powerOf = (campaign: Campaign, { office, user }: Call) => {
  const { free, usual, refusal } = eligibilityOf(office, campaign, user)
  return { show: 1, free_surplus: free, normal_surplus: usual, hasPower: refusal || true }
}

const offerFields = (call: Call, { goods }: Offer, period: Period) => ({
  ...card(call, goods),
  end_time: period.end,
})

const giftFields = (call: Call, offer: Offer, period: Period) => ({
  ...offerFields(call, offer, period),
  per_face: yuan(offer.amount),
  total_num: offer.total,
  surplus_num: offer.taken,
  isobtain: claimOf(call.office, call.user, offer.goods.id) ? 1 : 0,
})

const refundFields = (call: Call, offer: Offer, period: Period) => ({
  ...offerFields(call, offer, period),
  coupon_id: `c${offer.goods.id}`,
  zero_range: 1,
  zero_money: yuan(offer.amount),
  zero_total: offer.total,
  zero_surplus: offer.total - offer.taken,
})

/** The goods of the present, the next and the previous period. */
function goodsLists<T>(call: Call, campaign: Campaign, fields: (call: Call, offer: Offer, period: Period) => T) {
  const listOf = (away: number) => {
    const period = periodOf(call.office, away)
    return offersOf(call.office, campaign, period).map((offer) => fields(call, offer, period))
  }
  return { goods_now: listOf(0), goods_next: listOf(1), goods_his: listOf(-1) }
}

/** The app's numbers for the states of orders. */
const states: Partial<Record<State, number>> = { received: 0, done: 1, void: 2, paid: 3, refunded: 4 }

/** The states of the orders in each list, by the names that the app uses. */
const giftLists: Record<string, State[]> = { complete: ['paid', 'received', 'done'], NoComplete: ['void', 'refunded'] }
const refundLists: Record<string, State[]> = {
  all: ['paid', 'received', 'done', 'void', 'refunded'],
  complete: ['done'],
  payment: ['paid', 'received'],
  refund: ['refunded'],
  failure: ['void'],
}

const subsidised = ({ office, user }: Call, campaign: Campaign, wanted: State[]) =>
  user
    ? ordersOf(office, user).filter(({ subsidy, state }) => subsidy?.kind === campaign && wanted.includes(state))
    : []

const sum = (orders: Order[]) => yuan(orders.reduce((all, { subsidy }) => all + subsidy!.amount, 0))

const orderList =
  (campaign: Campaign, lists: Record<string, State[]>): Endpoint =>
  (call) =>
    page(subsidised(call, campaign, own(lists, call.fields.orderStatus) ?? []), call.fields, 20, (order) => ({
      order: order.number,
      status: states[order.state],
      img: pictureAddress(call, order.picture),
      title: order.title,
      create_time: order.since.paid,
      earning_time: order.since.done ?? order.since.void ?? order.since.refunded,
      pay_price: yuan(order.sum.goods),
      goods_number: order.count,
      money: yuan(order.subsidy!.amount),
    }))

/** Subsidies for goods that members buy at Taobao: gifts that lower the price, and refunds. */
export const subsidies = endpoints({
  /** How often the user may take part. If the call names goods, it tells whether their gift is claimed. */
  'tao_li_jin/getZige': (call) =>
    ok({ zige: powerOf('gift', call) }, claimOf(call.office, call.user, call.fields.goodsId) ? '已经领取' : ''),

  'tao_li_jin/index'(call) {
    const level_ch = admitted(call.office, 'gift')
    const period = { level_ch }
    return ok({
      rule: escaped(giftRules),
      now: { ...period, img: '', bg_one: '#ff6a4d', bg_two: '#ffb36b' },
      next: period,
      his: period,
      ...goodsLists(call, 'gift', giftFields),
      custom: { custom: [sharePicture(call)] },
    })
  },

  'tao_li_jin/getlijin': forUser((call) => {
    const { office, user, fields } = call
    const refusal = claim(office, user, fields.goodsId)
    const goods = findGoods('tb', fields.goodsId)
    return refusal || !goods ? refuse(refusal ?? '商品不存在') : ok(campaignLink(goodsLink(call, goods, user), 'gift'))
  }),

  'tao_li_jin/info'(call) {
    const orders = subsidised(call, 'gift', giftLists.complete)
    return ok({ total_money: sum(orders), total: orders.length })
  },

  'tao_li_jin/TaoOrder': orderList('gift', giftLists),

  'zero/getZige': (call) => ok({ zige: powerOf('refund', call) }),

  'zero/index'(call) {
    const period = { level_ch: admitted(call.office, 'refund') }
    return ok({
      explain: escaped(refundRules),
      rule: { ...period, img: '', bg_one: '#f6444f', bg_two: '#ff9a6e' },
      next_rule: period,
      his_rule: period,
      ...goodsLists(call, 'refund', refundFields),
    })
  },

  'zero/getClickCouponUrlZero': forUser((call) => {
    const { office, user, fields } = call
    const offer = offerFor(office, 'refund', fields.goodsId)
    if (!offer || offer.taken >= offer.total || eligibilityOf(office, 'refund', user).refusal) return refuse('暂无补贴')
    return ok(campaignLink(goodsLink(call, offer.goods, user), 'refund'))
  }),

  'zero_order/info'(call) {
    const of = (list: string) => sum(subsidised(call, 'refund', refundLists[list]))
    return ok({ complete: of('complete'), payment: of('payment'), failure: of('refund') })
  },

  'zero_order/index': orderList('refund', refundLists),
})
