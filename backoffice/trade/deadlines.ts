import { day, hour, minute } from '../core/calendar.ts'
import type { Office } from '../office.ts'
import type { StepName } from './cases.ts'
import type { MoveName } from './moves.ts'
import { daysToUse, isBeingJudged } from './orders.ts'
import type { Case, CaseKind, CaseState, Order, Source, State } from './state.ts'

/* How long orders and cases wait for somebody, and what happens if nobody acts. */

/** The merchant contract lets a shop wait for so long. */
export const contractTime = 2 * day

/** For how long mall goods can be sent back without a reason. */
const returnPeriod = 7 * day

/** One deadline. Times are seconds. */
export interface Wait<Name> {
  /** Who has to act. For shops without a merchant, `shop` means the operator's staff. */
  who: 'buyer' | 'shop' | 'service' | 'platform'
  after: number | ((order: Order, office: Office) => number)
  then: Name
  /** What happens if `then` isn't possible, or if a merchant has missed the deadline. */
  instead?: Name
  /** The deadline of merchants, if it isn't `contractTime`. */
  merchant?: number
}

type Waits<Name, Where extends string> = Partial<Record<Where, Wait<Name>>>

/** Platforms settle on the 25th of the month after the delivery. */
function untilSettlement(_: Order, office: Office): number {
  const now = new Date(office.now())
  return new Date(now.getFullYear(), now.getMonth() + 1, 25).getTime() / 1000 - office.seconds()
}

const open: Wait<MoveName> = { who: 'buyer', after: day, then: 'expire' }
const served: Wait<MoveName> = { who: 'buyer', after: 10 * minute, then: 'finish' }

const mall: Waits<MoveName, State> = {
  open,
  paid: { who: 'shop', after: 2 * hour, then: 'ship', instead: 'refund' },
  shipped: { who: 'buyer', after: 10 * day, then: 'receive' },
  // The money is paid out when nothing can be returned any more.
  received: { who: 'buyer', after: returnPeriod, then: 'finish' },
}

/** Orders at local shops. The shop delivers them, or the buyer picks them up. */
const delivered: typeof mall = {
  open,
  paid: { who: 'shop', after: 45 * minute, then: 'use', instead: 'refund' },
  received: served,
}
const pickedUp: typeof mall = {
  open,
  paid: { who: 'buyer', after: (order, office) => daysToUse(office, order) * day, then: 'refund' },
  received: served,
}

const platform: typeof mall = {
  paid: { who: 'platform', after: ({ id }) => (2 + (id % 6)) * day + (id % 17) * hour, then: 'arrive' },
  received: { who: 'platform', after: untilSettlement, then: 'finish' },
}

/** Unpaid services expire after 15 minutes, which returns the balance that they hold. */
const service: typeof mall = { open: { who: 'buyer', after: 15 * minute, then: 'expire' } }

const sources: Partial<Record<Source, typeof mall>> = { Z: mall, D: service, U: service, N: service, T: service }

/** The deadline of an order. `undefined` if it waits for nothing. */
export function orderWait({ source, state, voucher }: Order): Wait<MoveName> | undefined {
  if (source === 'O') return (voucher?.pickUp ? pickedUp : delivered)[state]
  return (sources[source] ?? platform)[state]
}

const asked: Wait<StepName> = { who: 'shop', after: hour, then: 'agree' }

/** The buyer has a week to send the goods, which then need two days. */
const sendingBack: Waits<StepName, CaseState> = {
  agreed: { who: 'buyer', after: 7 * day, then: 'withdraw' },
  sent: { who: 'shop', after: 2 * day, then: 'takeBack', merchant: 2 * day + contractTime },
}

const complaints: Record<CaseKind, Waits<StepName, CaseState>> = {
  refund: { asked, agreed: { who: 'shop', after: hour, then: 'refund' } },
  return: { asked, ...sendingBack, returned: { who: 'shop', after: hour, then: 'refund' } },
  exchange: {
    asked,
    ...sendingBack,
    returned: { who: 'shop', after: hour, then: 'resend', instead: 'payInstead' },
    resent: { who: 'buyer', after: 10 * day, then: 'accept' },
  },
}

/** A buyer who wants the money for goods that were already sent has to return them. */
const askForGoods: Wait<StepName> = { who: 'shop', after: hour, then: 'askBack', instead: 'agree' }

/**
 * Whether the buyer was promised the money back: for mall goods within `returnPeriod`, at a local shop for an unused
 * voucher.
 */
function isEntitled({ time }: Case, { source, state, since }: Order): boolean {
  if (source === 'O') return state === 'paid'
  return !since.received || time <= since.received + returnPeriod
}

/** The decision of customer service after a refusal. */
function verdict(claim: Case, order: Order): StepName {
  // The shop has its goods back, so it has to pay.
  if (claim.returnTo) return 'giveBack'
  // The merchant hasn't answered customer service.
  if (!claim.answer) return 'support'
  if (!isEntitled(claim, order)) return 'uphold'
  return claim.kind === 'refund' && order.state !== 'paid' ? 'supportReturn' : 'support'
}

/** The deadline of a case. `undefined` if it is over. */
export function caseWait(claim: Case, order: Order): Wait<StepName> | undefined {
  if (isBeingJudged(claim)) return { who: 'service', after: day, then: verdict(claim, order) }
  if (claim.kind === 'refund' && claim.state === 'asked' && order.state !== 'paid') return askForGoods
  return complaints[claim.kind][claim.state]
}
