/*
 * Lets a user text their direct fans who have a phone number, and shows how each message fared.
 * The app lists the fans through a filter, then sends back the chosen uids with the number of a
 * template, and `sendTexts` takes the cost from the user's `texts` purse. Messages stay waiting
 * while the provider is down, until a later call hands them over. The detail view starts from a
 * bill of that purse and follows it to the sending it paid for.
 */
import { levels } from '../accounts/levels.ts'
import { invitedBy, userByUid, type User } from '../accounts/users.ts'
import { absolute } from '../core/addresses.ts'
import { day } from '../core/calendar.ts'
import { endpoints, forUser, ok, refuse, withLists, type UserCall } from '../endpoints.ts'
import { page } from '../core/paging.ts'
import { yuan } from '../money.ts'
import { billsOf } from '../trade/books.ts'
import { ordersByUser } from './fans.ts'
import { numberOf, sendingIn, sendTexts, sendWaiting } from './sendings.ts'
import { texting } from './settings.ts'

/** Direct fans who have a phone number. */
const reachable = ({ office, user }: UserCall) => invitedBy(office, user).filter(numberOf)

/** The fans that a call asks for, by what they have done in the last days. */
function screened(call: UserCall): User[] {
  const { office, fields } = call
  // With `day` 7 this is the moment seven days ago. A missing `day` gives NaN here, which does no
  // harm because the last line then skips the filters.
  const from = office.seconds() - Number(fields.day) * day
  const orders = ordersByUser(office, { from })
  const kinds: Record<string, (fan: User) => boolean> = {
    2: ({ joined }) => joined >= from,
    3: ({ seen }) => seen >= from,
    4: ({ seen }) => seen < from,
    5: ({ uid }) => orders.has(uid),
    6: ({ uid }) => !orders.has(uid),
  }
  const fans = reachable(call)
  // An unknown type or a `day` that isn't positive gives all reachable fans, not an empty list.
  // `hasOwn` keeps names that every object inherits, such as "toString", from passing as a filter.
  return Number(fields.day) > 0 && Object.hasOwn(kinds, fields.type) ? fans.filter(kinds[fields.type]) : fans
}

const states = { failed: 0, waiting: 1, sent: 2 }

/** Text messages to fans who don't use the app any more. */
export const rousing = endpoints({
  'sms_recall/screening': forUser((call) => {
    if (!reachable(call).length) return refuse('暂无会员')
    const fans = screened(call)
    // `total` repeats the size of the whole filtered list in each row, not that of the page.
    return page(fans, call.fields, 20, ({ uid, avatar, username, grade, joined }) => ({
      id: uid,
      avatar: absolute(call.siteUrl, avatar),
      username,
      reg_time: joined,
      total: fans.length,
      agent_now_name: levels[grade].name,
      bg_color: levels[grade].color,
    }))
  }),

  'sms_recall/SendShortMessages': withLists(
    ['user'],
    forUser((call) => {
      const { office, user, fields } = call
      // The app counts templates from 1, so `steid` 1 is index 0. A missing `steid` becomes NaN
      // and finds no template.
      const text = texting(office).templates[Number(fields.steid) - 1]
      if (!text) return refuse('请选择模板')
      const named = new Set((fields.user ?? '').split(','))
      // Starting from the reachable fans drops uids of strangers and of fans without a number, and
      // a uid named twice gets one message.
      const receivers = reachable(call).filter(({ uid }) => named.has(String(uid)))
      if (!receivers.length) return refuse('请选择会员')
      return sendTexts(office, user, receivers, { text, screening: fields.screening ?? '' })
        ? ok('', '发送成功')
        : refuse('短信余额不足，请充值')
    }),
  ),

  'sms_recall/toBeSent': forUser(({ office, user }) => {
    // Can be called again and again: only messages in the state `waiting` are handed over.
    sendWaiting(office, user)
    return ok('')
  }),

  'sms_recall/messageDetail': forUser(({ office, user, siteUrl, fields }) => {
    // `id` is that of the bill, not of the sending. Searching the user's own bills keeps other
    // users' sendings out of reach.
    const bill = billsOf(office, user, 'texts').find(({ id }) => id === Number(fields.id))
    const sending = sendingIn(office, bill?.about.sending)
    if (!sending) return refuse('记录不存在', 0, [])
    const { text: stemplate, screening, messages } = sending
    return ok(
      messages.map(({ uid, state, cost, note }) => {
        const fan = userByUid(office, uid)
        return {
          stemplate,
          screening,
          avatar: fan && absolute(siteUrl, fan.avatar),
          username: fan?.username,
          status: states[state],
          consumption_money: yuan(cost),
          return_remark: note,
        }
      }),
    )
  }),
})
