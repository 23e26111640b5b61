import { invitedBy, type User } from '../accounts/users.ts'
import { periods } from '../core/periods.ts'
import { timesDone } from '../core/tasks.ts'
import type { Call } from '../endpoints.ts'
import { goodsOn } from '../goods/catalogue.ts'
import { card } from '../goods/records.ts'
import type { Office } from '../office.ts'
import { book } from '../trade/books.ts'
import { trade, type Bill } from '../trade/state.ts'

/* Games whose prizes are paid at once. What somebody has won and how often they have played is read from the books. */

type Game = 'wheel' | 'tree' | 'packet'

/** Everything that a game has paid, the latest first. */
export const winsIn = (office: Office, game: Game): Bill[] =>
  trade(office)
    .bills.filter(({ about }) => about.game === game)
    .reverse()

export const winsOf = (office: Office, game: Game, { uid }: User) =>
  winsIn(office, game).filter((win) => win.uid === uid)

export const playedToday = (office: Office, game: Game, user: User) => {
  const { today } = periods(office)
  return winsOf(office, game, user).filter(({ time }) => time >= today).length
}

/** What a new friend is worth, in games. */
const perFriend = 2

/** How many games a user has earned today: by posters that they shared, and by friends who came. */
export const earnedToday = (office: Office, user: User) => {
  const { today } = periods(office)
  const friends = invitedBy(office, user).filter(({ joined }) => joined >= today)
  return timesDone(office, user, 'invite') + perFriend * friends.length
}

/** Pays a prize: cents, or points. */
export const payPrize = (
  office: Office,
  user: User,
  game: Game,
  { about, ...prize }: Pick<Bill, 'purse' | 'amount' | 'name'> & Partial<Pick<Bill, 'about'>>,
) => book(office, user, { ...prize, about: { ...about, game } })!

const mostRecommended = 60

/** Goods to look at after a game, other ones each minute. */
export function recommended(call: Call) {
  const goods = goodsOn('tb')
  return card(call, goods[Math.floor(call.office.seconds() / 60) % Math.min(goods.length, mostRecommended)])
}
