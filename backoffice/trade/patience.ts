import type { Office } from '../office.ts'
import type { MoveName } from './moves.ts'
import { merchantOf } from './orders.ts'
import type { Order, Source, State } from './state.ts'

const minute = 60
const hour = 60 * minute
const day = 24 * hour

/** What happens by itself, and how long after the order came to this state; never when there is no time. */
type Rule = [move: MoveName, after: (office: Office, order: Order) => number | undefined]

type Rules = Partial<Record<State, Rule>>

const unpaid: Rule = ['expire', () => day]

/** The operator's own staff sends what is ordered; merchants do it themselves. */
const byStaff = (after: number) => (office: Office, order: Order) => (merchantOf(office, order) ? undefined : after)

/** Platforms settle on the 25th of the month after the goods arrived. */
function untilSettlement(office: Office): number {
  const now = new Date(office.now())
  return new Date(now.getFullYear(), now.getMonth() + 1, 25).getTime() / 1000 - office.seconds()
}

const mall: Rules = {
  open: unpaid,
  paid: ['ship', byStaff(2 * hour)],
  shipped: ['receive', () => 10 * day],
  // As long as buyers can still send goods back, nobody gets their part of the money.
  received: ['finish', () => 7 * day],
}

const localShop: Rules = {
  open: unpaid,
  paid: ['use', (office, order) => (order.voucher?.pickUp ? undefined : byStaff(45 * minute)(office, order))],
  received: ['finish', () => 10 * minute],
}

const platform: Rules = {
  paid: ['arrive', (_, { id }) => (2 + (id % 6)) * day + (id % 17) * hour],
  received: ['finish', untilSettlement],
}

/** Who turns away at the till is to have their balance back soon. */
const service: Rules = { open: ['expire', () => 15 * minute] }

const rules: Partial<Record<Source, Rules>> = { Z: mall, O: localShop, D: service, U: service, N: service, T: service }

const rulesFor = ({ source }: Order): Rules => rules[source] ?? platform

/** When the clock will move an order on from where it stands now, in seconds. */
export function dueTime(office: Office, order: Order): number | undefined {
  const after = rulesFor(order)[order.state]?.[1](office, order)
  return after === undefined ? undefined : office.seconds() + after
}

/** What the clock does to an order that nobody has moved in time. */
export const clockMove = (order: Order): MoveName | undefined => rulesFor(order)[order.state]?.[0]
