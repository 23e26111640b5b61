import type { Office } from '../office.ts'
import type { StepName } from './cases.ts'
import type { MoveName } from './moves.ts'
import { merchantOf } from './orders.ts'
import { caseWait, orderWait, contractTime, type Wait } from './deadlines.ts'
import type { Case, Order } from './state.ts'

/** When the clock acts next, and what it tries, in this order. */
interface Plan<Name> {
  after: number
  names: Name[]
  /** Whether the buyer or the merchant has missed the deadline. */
  isLate: boolean
}

function planned<Name>(office: Office, order: Order, wait: Wait<Name> | undefined, isStaffs: boolean) {
  if (!wait) return
  const { who, after, then, instead = then, merchant = contractTime } = wait
  if (who === 'shop' && !isStaffs) return { after: merchant, names: [instead], isLate: true } satisfies Plan<Name>
  const seconds = typeof after === 'number' ? after : after(order, office)
  return { after: seconds, names: [...new Set([then, instead])], isLate: who === 'buyer' } satisfies Plan<Name>
}

const hasNoMerchant = (office: Office, order: Order) => !merchantOf(office, order)

export const orderPlan = (office: Office, order: Order): Plan<MoveName> | undefined =>
  planned(office, order, orderWait(order), hasNoMerchant(office, order))

/** Once customer service has decided a case, the operator's staff carries the decision out. */
export const casePlan = (office: Office, order: Order, claim: Case): Plan<StepName> | undefined =>
  planned(office, order, caseWait(claim, order), claim.isJudged || hasNoMerchant(office, order))

const dueAfter = (office: Office, plan: Plan<string> | undefined) => plan && office.seconds() + plan.after

/** When the clock will move an order on, in seconds. `undefined` if it is over. */
export const dueTime = (office: Office, order: Order) => dueAfter(office, orderPlan(office, order))

/** When the clock will move a case on, in seconds. `undefined` if it is over. */
export const caseDue = (office: Office, order: Order, claim: Case) => dueAfter(office, casePlan(office, order, claim))
