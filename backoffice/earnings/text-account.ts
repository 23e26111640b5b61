/*
 * Serves the purse from which a user pays for messages to fans: its balance, its recharging and
 * its history. A recharge is sold through `till` in three ways of paying, and the `recharge`
 * service credits the purse. The purse holds money, not a count of messages, so a changed price
 * also changes how many messages the present balance buys. The history follows each bill to the
 * sending or the order behind it.
 */
import { endpoints, forUser, ok, type UserCall } from '../endpoints.ts'
import { page } from '../core/paging.ts'
import { yuan } from '../money.ts'
import { balance, billsOf, book } from '../trade/books.ts'
import { findOrder } from '../trade/orders.ts'
import { service } from '../trade/services.ts'
import type { Bill, Means } from '../trade/state.ts'
import { till } from '../trade/till.ts'
import { sendingIn } from './sendings.ts'
import { texting } from './settings.ts'

const ways: Record<Means, number> = { balance: 1, wechat: 2, alipay: 3 }

/**
 * The order's id goes into the bill, because `movement` needs it to find how the recharge was
 * paid.
 */
const recharge = service('texts', 'N', (office, user, { amount }: { amount: number }, { id }) => {
  book(office, user, { purse: 'texts', amount, name: '充值', about: { order: id } })
})

const mostAtOnce = 1_000_000

/** Sells the number of messages that a call asks for. */
const sale = till(recharge, ({ office, fields }) => {
  const { price, least } = texting(office)
  const count = Number(fields.num)
  // Missing or unreadable input becomes NaN and fails the integer test; blank input becomes 0 and
  // falls below `least`.
  if (!Number.isInteger(count) || count < least) return `最低充值${least}条`
  if (count > mostAtOnce) return `单次最多充值${mostAtOnce}条`
  // 200 messages at 5 cents make 1000 cents, which is both the price to pay and the amount
  // credited.
  const amount = count * price
  return { title: `短信${count}条`, price: amount, data: { amount } }
})

/** One line of the account: money paid in, or messages that were sent. */
function movement({ office }: UserCall, { id, amount, left, about, time }: Bill) {
  // The amount loses its sign here, so only `type` tells the directions apart: 3 for a sending, 1
  // for a recharge.
  const known = { id, actual_money: yuan(Math.abs(amount)), user_money: yuan(left), create_time: time }
  // A recharge has no sending in `about`; the lookup then compares with NaN and finds nothing.
  const sending = sendingIn(office, about.sending)
  if (sending) {
    // Counted at the time of the call, so the number falls once waiting messages are handed over.
    const waiting = sending.messages.filter(({ state }) => state === 'waiting')
    const counts = { file_num: waiting.length, total_num: sending.messages.length }
    return { ...known, ...counts, type: 3, order_id: sending.number, running_water: '' }
  }
  const order = findOrder(office, about.order)
  const paid = { paymode_type: ways[order?.means ?? 'balance'], running_water: order?.payment ?? '' }
  return { ...known, ...paid, type: 1, order_id: order?.number }
}

/** The account from which messages to fans are paid. */
export const textAccount = endpoints({
  'sms_recall/index': forUser(({ office, user }) => {
    const { price, least, packages, templates, agreement } = texting(office)
    return ok({
      money: yuan(balance(office, user, 'texts')),
      price: yuan(price),
      lowest: least,
      package: packages,
      template: templates.map((template, index) => {
        const code = `SMS_${2024001 + index}`
        // Ids start at 1 because `sms_recall/SendShortMessages` subtracts 1 from the number it
        // gets.
        return { id: index + 1, template, platform: 1, ali_code: code, tencent_code: '' }
      }),
      // For each way to pay: whether it is offered, and the provider's fee in per cent.
      alipay: [1, 0],
      wechat: [1, 0],
      balance: [1],
      content: agreement,
    })
  }),

  'sms_recall/alipay': sale.alipay,
  'sms_recall/wxpay': sale.wechat,
  'sms_recall/balance': sale.balance,

  'sms_recall/balanceDetail': forUser((call) =>
    page(billsOf(call.office, call.user, 'texts'), call.fields, 20, (bill) => movement(call, bill)),
  ),
})
