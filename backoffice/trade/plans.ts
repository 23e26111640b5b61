import { endsWithAccount } from '../accounts/closing.ts'
import type { User } from '../accounts/users.ts'
import type { Office } from '../office.ts'
import type { StepName } from './cases.ts'
import type { MoveName } from './moves.ts'
import { merchantOf } from './orders.ts'
import { caseWait, orderWait, promised, type Wait } from './patience.ts'
import { trade, type Case, type Order } from './state.ts'
import { closeShop } from '../wares/shelves.ts'

/** How long the clock waits, and what it tries then, one after the other. */
interface Plan<Name> {
  after: number
  names: Name[]
  /** Whether somebody has let their time pass: staff never does. */
  isLate: boolean
}

function planned<Name>(office: Office, order: Order, wait: Wait<Name> | undefined, isStaffs: boolean) {
  if (!wait) return
  const { who, after, then, instead = then, merchant = promised } = wait
  if (who === 'shop' && !isStaffs) return { after: merchant, names: [instead], isLate: true } satisfies Plan<Name>
  const seconds = typeof after === 'number' ? after : after(order, office)
  return { after: seconds, names: [...new Set([then, instead])], isLate: who === 'buyer' } satisfies Plan<Name>
}

const hasNoMerchant = (office: Office, order: Order) => !merchantOf(office, order)

export const orderPlan = (office: Office, order: Order): Plan<MoveName> | undefined =>
  planned(office, order, orderWait(order), hasNoMerchant(office, order))

/** What customer service has decided, the operator's staff also carries out. */
export const casePlan = (office: Office, order: Order, one: Case): Plan<StepName> | undefined =>
  planned(office, order, caseWait(one, order), one.isJudged || hasNoMerchant(office, order))

const dueAfter = (office: Office, plan: Plan<string> | undefined) => plan && office.seconds() + plan.after

/** When the clock will move an order on from where it stands now, in seconds; never at its end. */
export const dueTime = (office: Office, order: Order) => dueAfter(office, orderPlan(office, order))

/** The same for a case. */
export const caseDue = (office: Office, order: Order, one: Case) => dueAfter(office, casePlan(office, order, one))

/** Ends what a member sells, and closes the shop that they have opened. From now on the operator's staff acts for both shops, also in all that is under way. */
function leaveShops(office: Office, user: User) {
  const { mallStoreId, o2oStoreId } = user.merchant ?? {}
  delete user.merchant
  if (mallStoreId) closeShop(office, mallStoreId)
  const { orders, cases } = trade(office)
  const sold = orders.filter(({ store }) => store && [mallStoreId, o2oStoreId].includes(store))
  for (const order of sold) if (orderWait(order)?.who === 'shop') order.due = dueTime(office, order)
  for (const one of cases) {
    const order = sold.find(({ id }) => id === one.order)
    if (order && caseWait(one, order)?.who === 'shop') one.due = caseDue(office, order, one)
  }
}

endsWithAccount(leaveShops)
