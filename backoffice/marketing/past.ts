import { allUsers, type User } from '../accounts/users.ts'
import { dayAfter, dayAt, type Day } from '../core/calendar.ts'
import { dice, digits } from '../core/random.ts'
import type { Office } from '../office.ts'
import { bookOrder } from '../trade/affiliate.ts'
import { balance } from '../trade/books.ts'
import { moveToCoins } from '../trade/coins.ts'
import { payNothing } from '../trade/pay.ts'
import { clockInFor, signUp } from './clock-in/challenge.ts'
import { offersOf, periodOf, type Campaign } from './subsidies/campaigns.ts'
import type { TimedAction } from '../trade/stories.ts'

/** A member signs up for the challenge in the evening, and usually clocks in the next morning. */
function earlyRising(user: User, day: Day): TimedAction[] {
  const roll = dice(`early ${user.uid} ${day.number}`)
  const price = roll.pick([1, 2, 5]) * 100
  const title = `早起打卡${price / 100}份`
  const evening = {
    time: day.at(19 + roll.next() * 4),
    act(office: Office) {
      const order = signUp(office, user, { title, price, balance: price, data: {} })
      if (order) payNothing(office, [order])
    },
  }
  const morning = { time: dayAfter(day).at(5 + roll.next() * 3), act: (office: Office) => clockInFor(office, user) }
  return roll.chance(0.8) ? [evening, morning] : [evening]
}

/** A member buys goods with the subsidy of a campaign. */
const purchase = (user: User, campaign: Campaign, day: Day): TimedAction => ({
  time: day.at(21),
  act(office) {
    const seed = `${campaign} ${user.uid} ${day.number}`
    const { goods, amount } = dice(seed).pick(offersOf(office, campaign, periodOf(office)))
    bookOrder(office, user, goods, digits(seed, 18), { subsidy: { kind: campaign, amount } })
  },
})

const parkedSince = 26
/** How many days ago. None lies in the present period, so that members still have all their subsidies. */
const purchases: [Campaign, ago: number][] = [
  ['refund', 50],
  ['gift', 33],
  ['gift', 12],
  ['refund', 8],
]
const risings = [12, 11, 8, 7, 6, 4, 3]

/** How members took part in campaigns before an office opened. */
export const campaignActions = (office: Office): TimedAction[] =>
  allUsers(office)
    .filter(({ mobile, alipay, joined }) => mobile && !alipay && joined < office.seconds() - 30 * 86_400)
    .flatMap((user) => {
      const today = dayAt(office.seconds())
      const parking = {
        time: dayAfter(today, -parkedSince).at(10),
        act(office: Office) {
          const amount = Math.floor(balance(office, user) / 300) * 100
          if (amount) moveToCoins(office, user, amount)
        },
      }
      return [
        parking,
        ...purchases.map(([campaign, ago]) => purchase(user, campaign, dayAfter(today, -ago))),
        ...risings.flatMap((ago) => earlyRising(user, dayAfter(today, -ago))),
      ]
    })
