/*
 * Makes up earlier purchases of members as timed actions, which book an order when they run and,
 * for some, end it on the following day. Shop, goods, hour and order number are drawn with a seed
 * of the member's uid and the age of the purchase.
 */
import { allUsers, type User } from '../accounts/users.ts'
import { dayAfter, dayAt } from '../core/calendar.ts'
import { dice, digits } from '../core/random.ts'
import { move } from '../trade/moves.ts'
import type { Office } from '../office.ts'
import { bookRebate, rebateOrder } from './orders.ts'
import { shops } from './shops/index.ts'
import type { TimedAction } from '../trade/stories.ts'

/** How many days ago members bought something, and how the order ended if it wasn't kept. */
const purchases: [ago: number, end?: 'fail' | 'takeBack'][] = [[75], [40], [26, 'takeBack'], [15, 'fail'], [5]]

/**
 * Goods under 300 yuan. The big platforms add nothing, as their shelves hold no wares.
 */
const affordable = shops.flatMap((shop) =>
  shop.shelves.flatMap(({ wares }) => wares.filter(({ price }) => price < 30_000).map((ware) => ({ shop, ware }))),
)

function purchase(office: Office, user: User, [ago, end]: (typeof purchases)[number]): TimedAction[] {
  const seed = `rebate ${user.uid} ${ago}`
  const roll = dice(seed)
  const { shop, ware } = roll.pick(affordable)
  const number = digits(seed, 16)
  const day = dayAfter(dayAt(office.seconds()), -ago)
  const order = { time: day.at(9 + roll.next() * 12), act: (to: Office) => bookRebate(to, user, shop, ware, 1, number) }
  // The order is looked up by its number when the action runs, since it isn't booked yet when the
  // action is made.
  const regret = (to: Office) => void (end && move(to, rebateOrder(to, number)!, end, 'platform'))
  return end ? [order, { time: dayAfter(day).at(10), act: regret }] : [order]
}

/** The purchases of members in rebate shops before the office opened. */
export const rebateActions = (office: Office): TimedAction[] =>
  allUsers(office)
    .filter(({ mobile }) => mobile)
    .flatMap((user) =>
      purchases
        .filter(([ago]) => user.joined < office.seconds() - ago * 86_400)
        .flatMap((one) => purchase(office, user, one)),
    )
