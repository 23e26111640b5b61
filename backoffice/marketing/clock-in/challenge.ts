import { allUsers, officialUid, type User } from '../../accounts/users.ts'
import { dayAfter, dayAt, type Day } from '../../core/calendar.ts'
import { dice } from '../../core/random.ts'
import { unsavedSlice, unfrozen, type Office } from '../../office.ts'
import { book } from '../../trade/books.ts'
import { fallsDue } from '../../trade/clock.ts'
import { service } from '../../trade/services.ts'
import { closeOrder, trade, type Order, type Trade } from '../../trade/state.ts'

/** The price of a share in cents, and the hours between which participants have to clock in. */
export const challenge = unsavedSlice('clock-in', () => ({
  price: 100,
  opens: 5,
  closes: 9,
  offered: [1, 5, 10, 20],
  most: 100,
  takesBalance: true,
}))

/** The result of a sign-up. It is kept with the order that pays for it. */
export interface SignUp {
  /** Seconds. */
  clocked?: number
  /** In cents, 0 for those who haven't clocked in. It is `undefined` until the end of the clock-in. */
  prize?: number
}

/** The day after the order was placed, even if it is paid after midnight. */
const dayOf = ({ since }: Order) => dayAfter(dayAt(since.open!))

export const signUp = service('clock-in', 'N', (_office, _buyer, _signUp: SignUp, order) => void (order.goesOn = true))

/** A paid sign-up, and the day of its challenge. */
interface Entry {
  order: Order
  day: Day
  signUp: SignUp
}

function entryOf(order: Order): Entry[] {
  const { service, since, state } = order
  if (service?.name !== 'clock-in' || !since.paid || state === 'refunded') return []
  return [{ order, day: dayOf(order), signUp: service.data as SignUp }]
}

export const entriesOf = (office: Office, { uid }: Pick<User, 'uid'>): Entry[] =>
  trade(office).orders.flatMap((order) => (order.uid === uid ? entryOf(order) : []))

export const entriesFor = (office: Office, user: Pick<User, 'uid'>, day: Day) =>
  entriesOf(office, user).filter((entry) => entry.day.number === day.number)

/** Clocks a user in, if they take part today. */
export function clockInFor(office: Office, user: Pick<User, 'uid'>) {
  for (const { signUp } of entriesFor(office, user, dayAt(office.seconds()))) signUp.clocked ??= office.seconds()
}

export interface Participant {
  uid: number
  /** Cents. */
  paid: number
  /** Seconds. */
  clocked?: number
}

/** The simulated members who take part on a day. For the same day they are always the same. */
function fansOn(office: Office, day: Day): Participant[] {
  const { price, offered, opens, closes } = challenge(office)
  const now = office.seconds()
  return allUsers(office).flatMap(({ uid, mobile, joined }) => {
    const roll = dice(`clock-in ${day.number} ${uid}`)
    const signedUp = dayAfter(day, -1).at(roll.next() * 20)
    if (mobile || uid === officialUid || joined > signedUp || signedUp > now || roll.chance(0.2)) return []
    const clocked = day.at(opens + roll.next() ** 2 * (closes - opens))
    const isPunctual = !roll.chance(0.25) && clocked <= now
    return [{ uid, paid: roll.pick(offered) * price, clocked: isPunctual ? clocked : undefined }]
  })
}

/** Everybody who takes part on a day. */
export function participantsOn(office: Office, day: Day): Participant[] {
  const members = trade(office)
    .orders.flatMap(entryOf)
    .filter((entry) => entry.day.number === day.number)
    .map(({ order: { uid, sum }, signUp }) => ({ uid, paid: sum.goods, clocked: signUp.clocked }))
  return [...fansOn(office, day), ...members]
}

export const punctual = (all: Participant[]) => all.filter(({ clocked }) => clocked)

const paidBy = (all: Participant[]) => all.reduce((sum, { paid }) => sum + paid, 0)

export const pool = paidBy

/** The prize of a participant. Those who have clocked in share all payments, in proportion to their own. */
export const prizeFor = (all: Participant[], { paid, clocked }: Participant) =>
  clocked ? Math.floor((paidBy(all) * paid) / paidBy(punctual(all))) : 0

/** The participant with the most days of clocking in without a break up to this day, and the number of days. */
export function steadiest(office: Office, day: Day) {
  let left = punctual(participantsOn(office, day))
  for (let days = 1; left.length; days++) {
    const before = new Set(punctual(participantsOn(office, dayAfter(day, -days))).map(({ uid }) => uid))
    const still = left.filter(({ uid }) => before.has(uid))
    if (!still.length) return { uid: left[0].uid, days }
    left = still
  }
}

/** Pays the prizes of a day. Sign-ups that have their prize already are left out. */
function draw(office: Office, day: Day) {
  const all = participantsOn(office, day)
  for (const entry of trade(office).orders.flatMap(entryOf)) {
    const { order, signUp } = entry
    if (entry.day.number !== day.number || signUp.prize !== undefined) continue
    signUp.prize = prizeFor(all, { uid: order.uid, paid: order.sum.goods, clocked: signUp.clocked })
    const about = { order: order.id }
    if (signUp.prize) book(office, order, { purse: 'money', amount: signUp.prize, name: '早起打卡瓜分', about })
    order.goesOn = false
    closeOrder(order)
  }
}

/** The earliest day with sign-ups that have no prize yet. */
function openDay({ orders }: Trade): Day | undefined {
  const [first] = unfrozen(orders)
    .filter(({ service }) => service?.name === 'clock-in' && (service.data as SignUp).prize === undefined)
    .flatMap(entryOf)
    .sort((one, other) => one.day.number - other.day.number)
  return first?.day
}

fallsDue({
  due: (office, books) => openDay(books)?.at(challenge(office).closes),
  act: (office, books) => draw(office, openDay(books)!),
})
