import { hidesOrders, officialUid, userByUid } from '../accounts/users.ts'
import { absolute, avatarAddress } from '../core/addresses.ts'
import { base } from '../core/settings.ts'
import { endpoints, forUser, ok, refuse, type UserCall } from '../endpoints.ts'
import { page } from '../core/paging.ts'
import { isWithin, type Period } from '../core/periods.ts'
import { pictureAddress } from '../goods/records.ts'
import { findStore } from '../wares/shelves.ts'
import { cents, yuan } from '../money.ts'
import { commissionOf, takingsOf } from '../trade/moves.ts'
import { findOrder, isValid, merchantOf, rest, spent } from '../trade/orders.ts'
import { trade, type Means, type Order, type Source } from '../trade/state.ts'

/* The app calls a paid order a bill. In `trade/` a bill is a change of a balance. */

/** The app's numbers for what was bought. The app has no bills for purchases on outside platforms. */
const kinds: Partial<Record<Source, number>> = { U: 1, Z: 2, O: 3, D: 4, N: 5, T: 6 }

/** The app's numbers for how it was paid. */
const ways: Record<Means, number> = { balance: 1, wechat: 2, alipay: 3 }

const isMerchants = ({ fields }: UserCall) => fields.type === '1'

/** Paid orders that weren't refunded: the user's own, or those of their shops. */
const paid = (call: UserCall): Order[] =>
  trade(call.office).orders.filter(
    (order) =>
      kinds[order.source] &&
      order.since.paid &&
      isValid(order) &&
      (isMerchants(call) ? merchantOf(call.office, order) === call.user : order.uid === call.user.uid),
  )

/** The uid of the other side: the buyer, the merchant or the operator. */
const partyOf = (call: UserCall, order: Order) =>
  isMerchants(call) ? order.uid : (merchantOf(call.office, order)?.uid ?? officialUid)

/** A month such as "2024-05" as a period. Without a month, the period has no limits. */
function monthIn(text = ''): Period {
  const [year, month] = text.split('-').map(Number)
  if (!year || !month) return {}
  return { from: new Date(year, month - 1).getTime() / 1000, to: new Date(year, month).getTime() / 1000 }
}

/** The paid orders of one month. `pay_uid` and `sid` limit them to one buyer, merchant or store. */
function ofMonth(call: UserCall): Order[] {
  const { pay_uid, sid, time } = call.fields
  const month = monthIn(time)
  // In calls by merchants, `sid` is their own shop.
  const store = sid === call.user.merchant?.shopId ? '' : sid
  return paid(call).filter(
    (order) =>
      isWithin(order.since.paid, month) &&
      (!pay_uid || partyOf(call, order) === Number(pay_uid)) &&
      (!store || order.store === store),
  )
}

function isWanted({ paymode_type, pay_type, min_price, max_price }: Record<string, string>) {
  const [least, most] = [cents(min_price) ?? 0, cents(max_price) ?? Infinity]
  return (order: Order) =>
    (!paymode_type || ways[order.means ?? 'balance'] === Number(paymode_type)) &&
    (!pay_type || kinds[order.source] === Number(pay_type)) &&
    spent(order) >= least &&
    spent(order) <= most
}

/** The shop where the user has paid. Without one it is the operator. */
function shopFields(call: UserCall, order: Order) {
  const store = findStore(call.office, order.store)
  return {
    sname: store?.name ?? base(call.office).name,
    merchant_avatar: store ? pictureAddress(call, store.logo) : absolute(call.siteUrl, avatarAddress('deer', 20)),
  }
}

/** The buyer, and what the merchant gets. */
function buyerFields({ office, siteUrl }: UserCall, order: Order) {
  const buyer = userByUid(office, order.uid)
  const paidFor = order.sum.goods - order.sum.coupon
  return {
    pay_username: buyer?.username,
    user_avatar: buyer && absolute(siteUrl, buyer.avatar),
    commission: yuan(commissionOf(order)),
    commission_rate: paidFor ? Math.round((commissionOf(order) * 1000) / paidFor) / 10 : 0,
    reality_money: yuan(takingsOf(order)),
  }
}

const record = (call: UserCall, order: Order) => ({
  id: order.id,
  type: kinds[order.source],
  paymode_type: ways[order.means ?? 'balance'],
  balance_pay: yuan(order.sum.balance),
  score_pay: yuan(order.sum.points),
  coupon_price: yuan(order.sum.coupon),
  coupon_type: order.couponType ?? 0,
  total_money: yuan(spent(order)),
  create_time: order.since.paid,
  order: order.number,
  running_water: order.payment ?? '',
  pay_uid: partyOf(call, order),
  sid: order.store ?? '',
  ...(isMerchants(call) ? buyerFields(call, order) : shopFields(call, order)),
})

const sum = (orders: Order[], amount: (order: Order) => number) =>
  yuan(orders.reduce((all, order) => all + amount(order), 0))

const outside = (means: Means) => (order: Order) => (order.means === means ? rest(order.sum) : 0)

export const paidOrders = endpoints({
  'mall_bill/index': forUser((call) =>
    page(ofMonth(call).filter(isWanted(call.fields)).reverse(), call.fields, 5, (order) => record(call, order)),
  ),

  /** The sums of a month. The filters of the list don't count. */
  'mall_bill/monthSum': forUser((call) => {
    const orders = ofMonth(call)
    return ok(
      isMerchants(call)
        ? {
            month_commission: sum(orders, commissionOf),
            month_reality_money: sum(orders, takingsOf),
            month_money: sum(orders, spent),
          }
        : {
            month_wxpay: sum(orders, outside('wechat')),
            month_alipay: sum(orders, outside('alipay')),
            month_balance: sum(orders, (order) => order.sum.balance),
            month_score: sum(orders, (order) => order.sum.points),
          },
    )
  }),

  /** The call doesn't tell which side asks. Buyers get their own view, others that of the merchant. */
  'mall_bill/details': forUser((call) => {
    const order = findOrder(call.office, call.fields.id)
    const type = order?.uid === call.user.uid ? '0' : '1'
    const asked = { ...call, fields: { ...call.fields, type } }
    return order && paid(asked).includes(order) ? ok(record(asked, order)) : refuse('账单不存在', 0, {})
  }),

  /** Payments at counters by which the user earns. */
  'mall_offline/index': forUser((call) => {
    const { office, user, siteUrl, fields } = call
    const earned = ({ incomes }: Order) =>
      incomes.filter(({ uid, kind }) => uid === user.uid && kind !== 'own').reduce((all, { amount }) => all + amount, 0)
    const promoted = trade(office).orders.filter((order) => order.source === 'D' && order.since.paid && earned(order))
    return page(promoted.reverse(), fields, 20, (order) => {
      const buyer = userByUid(office, order.uid)!
      const isHidden = hidesOrders(buyer, order.source)
      return {
        sname: findStore(office, order.store)?.name,
        total_money: yuan(spent(order)),
        create_time: order.since.paid,
        avatar: absolute(siteUrl, isHidden ? avatarAddress('deer', 20) : buyer.avatar),
        pay_username: isHidden ? '匿名' : buyer.username,
        expected: yuan(earned(order)),
      }
    })
  }),
})
