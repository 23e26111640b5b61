import { endsWithAccount } from '../accounts/closing.ts'
import type { User } from '../accounts/users.ts'
import { closeShop, findStore } from '../wares/shelves.ts'
import type { Office } from '../office.ts'
import { step } from './cases.ts'
import { caseWait, orderWait } from './deadlines.ts'
import { merchantOf } from './orders.ts'
import { caseDue, dueTime } from './plans.ts'
import { trade, type Order } from './state.ts'

/** Closes the shops of a member. From now on the operator's staff acts for both of them, also for orders under way. */
function leaveShops(office: Office, user: User) {
  const { mallStoreId, o2oStoreId } = user.merchant ?? {}
  delete user.merchant
  if (mallStoreId) closeShop(office, mallStoreId)
  const { orders, cases } = trade(office)
  const sold = orders.filter(({ store }) => store && [mallStoreId, o2oStoreId].includes(store))
  for (const order of sold) if (orderWait(order)?.who === 'shop') order.due = dueTime(office, order)
  for (const claim of cases) {
    const order = sold.find(({ id }) => id === claim.order)
    if (!order) continue
    // Buyers can't send goods to the member any more.
    if (claim.state === 'agreed' && claim.returnTo) step(office, claim, 'changeAddress')
    if (caseWait(claim, order)?.who === 'shop') claim.due = caseDue(office, order, claim)
  }
}

endsWithAccount(leaveShops)

/** Whether the member who had opened the shop of an order has closed the account. Nobody sees the member's address then. */
export const isShopClosed = (office: Office, order: Order) =>
  !merchantOf(office, order) && !findStore(office, order.store)?.address
