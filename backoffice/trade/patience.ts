import { day, hour, minute } from '../core/calendar.ts'
import type { Office } from '../office.ts'
import type { StepName } from './cases.ts'
import type { MoveName } from './moves.ts'
import { daysToUse } from './orders.ts'
import type { Case, CaseKind, CaseState, Order, Source, State } from './state.ts'

/* Everything that waits for somebody, and how it goes on when they do nothing. */

/** How long the merchant contract lets a shop wait. */
export const promised = 2 * day

/** For how long mall goods can be sent back without a reason. */
const returnPeriod = 7 * day

/** What is waited for. Times are seconds. */
export interface Wait<Name> {
  /** The operator's staff acts for shops that no merchant runs. */
  who: 'buyer' | 'shop' | 'service' | 'platform'
  after: number | ((order: Order, office: Office) => number)
  then: Name
  /** What happens when that can't be done, and to a merchant who has let the time pass. */
  instead?: Name
  /** How long a merchant has. */
  merchant?: number
}

type Waits<Name, Where extends string> = Partial<Record<Where, Wait<Name>>>

/** Platforms settle on the 25th of the month after the goods arrived. */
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
  // As long as buyers can still send goods back, nobody gets their part of the money.
  received: { who: 'buyer', after: returnPeriod, then: 'finish' },
}

/** What a local shop brings, and what buyers come for. */
const brought: typeof mall = {
  open,
  paid: { who: 'shop', after: 45 * minute, then: 'use', instead: 'refund' },
  received: served,
}
const fetched: typeof mall = {
  open,
  paid: { who: 'buyer', after: (order, office) => daysToUse(office, order) * day, then: 'refund' },
  received: served,
}

const platform: typeof mall = {
  paid: { who: 'platform', after: ({ id }) => (2 + (id % 6)) * day + (id % 17) * hour, then: 'arrive' },
  received: { who: 'platform', after: untilSettlement, then: 'finish' },
}

/** Who turns away at the till is to have their balance back soon. */
const service: typeof mall = { open: { who: 'buyer', after: 15 * minute, then: 'expire' } }

const sources: Partial<Record<Source, typeof mall>> = { Z: mall, D: service, U: service, N: service, T: service }

/** What an order waits for; nothing at its end. */
export function orderWait({ source, state, voucher }: Order): Wait<MoveName> | undefined {
  if (source === 'O') return (voucher?.pickUp ? fetched : brought)[state]
  return (sources[source] ?? platform)[state]
}

const asked: Wait<StepName> = { who: 'shop', after: hour, then: 'agree' }

/** Until the buyer has sent the goods, and until the shop has them: parcels need two days. */
const sendingBack: Waits<StepName, CaseState> = {
  agreed: { who: 'buyer', after: 7 * day, then: 'withdraw' },
  sent: { who: 'shop', after: 2 * day, then: 'takeBack', merchant: 2 * day + promised },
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

/** Who has the goods, or soon will have them, and wants the money back is asked for the goods. */
const keeps: Wait<StepName> = { who: 'shop', after: hour, then: 'askBack', instead: 'agree' }

/** Whether the buyer was promised their money back: for mall goods in time, at a local shop for an unused voucher. */
function isEntitled({ time }: Case, { source, state, since }: Order): boolean {
  if (source === 'O') return state === 'paid'
  return !since.received || time <= since.received + returnPeriod
}

/** What customer service decides about a refusal. */
function verdict(one: Case, order: Order): StepName {
  // The shop has its goods back, and has to pay.
  if (one.returnTo) return 'giveBack'
  // The shop hasn't told its side.
  if (!one.answer) return 'support'
  if (!isEntitled(one, order)) return 'uphold'
  return one.kind === 'refund' && order.state !== 'paid' ? 'supportReturn' : 'support'
}

/** Whether customer service looks into a case. */
export const isBeingJudged = ({ state, calls, isJudged }: Case) => state === 'refused' && calls > 0 && !isJudged

/** What a case waits for; nothing when it is over. */
export function caseWait(one: Case, order: Order): Wait<StepName> | undefined {
  if (isBeingJudged(one)) return { who: 'service', after: day, then: verdict(one, order) }
  if (one.kind === 'refund' && one.state === 'asked' && order.state !== 'paid') return keeps
  return complaints[one.kind][one.state]
}
