import { invitedBy, type User } from '../accounts/users.ts'
import { lastDays } from '../core/calendar.ts'
import { isWithin, periods } from '../core/periods.ts'
import { timesDone } from '../core/tasks.ts'
import type { Call } from '../endpoints.ts'
import { goodsOn } from '../goods/catalogue.ts'
import { card } from '../goods/records.ts'
import { frozen, slice, type Office } from '../office.ts'
import { book } from '../trade/books.ts'
import { trade, type Bill } from '../trade/state.ts'

/* Games whose prizes are paid at once. A user's prizes and the number of turns follow from the user's bills. */

type Game = 'wheel' | 'tree' | 'packet'

export type Win = Pick<Bill, 'uid' | 'amount' | 'about' | 'time'>

/** The prizes of simulated members. They aren't booked, and are stored only as long as they are shown. */
const crowdWins = slice('crowd-wins', () => ({ all: [] as Win[] }))

/** How many days a prize is shown to other users. */
export const daysShown = 3

const isShown = (office: Office) => {
  const since = lastDays(office, daysShown).at(-1)!.at(0)
  return ({ time }: Pick<Win, 'time'>) => time >= since
}

/** The prizes of a game in the last days, the latest first. */
export function winsIn(office: Office, game: Game): Win[] {
  const { bills } = trade(office)
  const isRecent = isShown(office)
  const latest = bills.slice(bills.findLastIndex((bill) => !isRecent(bill)) + 1)
  return [...latest, ...crowdWins(office).all]
    .filter((win) => win.about.game === game && isRecent(win))
    .reverse()
    .sort((one, other) => other.time - one.time)
}

/** All prizes of a user in a game, the latest first. */
export const winsOf = (office: Office, game: Game, { uid }: User) =>
  trade(office)
    .bills.filter((win) => win.uid === uid && win.about.game === game)
    .reverse()

export const playedToday = (office: Office, game: Game, { uid }: User) => {
  const { today } = periods(office)
  return winsIn(office, game).filter((win) => win.uid === uid && isWithin(win.time, today)).length
}

/** How many more games a new friend brings. */
const perFriend = 2

/** How many more games a user has today, by shared posters and by new friends. */
export const earnedToday = (office: Office, user: User) => {
  const { today } = periods(office)
  const friends = invitedBy(office, user).filter(({ joined }) => isWithin(joined, today))
  return timesDone(office, user, 'invite') + perFriend * friends.length
}

/** Pays a prize, in cents or in points. */
export function payPrize(
  office: Office,
  user: User,
  game: Game,
  { about, ...prize }: Pick<Bill, 'purse' | 'amount' | 'name'> & Partial<Pick<Bill, 'about'>>,
): Win {
  const entry = { ...prize, about: { ...about, game } }
  if (user.mobile) return book(office, user, entry)!
  const win = frozen({ uid: user.uid, amount: prize.amount, about: entry.about, time: office.seconds() })
  const wins = crowdWins(office)
  wins.all = [...wins.all.filter(isShown(office)), win]
  return win
}

const mostRecommended = 60

/** Goods that are shown after a game. They change each minute. */
export function recommended(call: Call) {
  const goods = goodsOn('tb')
  return card(call, goods[Math.floor(call.office.seconds() / 60) % Math.min(goods.length, mostRecommended)])
}
