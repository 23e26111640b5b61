import { merchantAccounts } from './account.ts'
import { merchantCases } from './after-sale.ts'
import { merchantApplications } from './applying.ts'
import './entries.ts'
import { merchantComments } from './comments.ts'
import { merchantCoupons } from './coupons.ts'
import { merchantFigures } from './figures.ts'
import { merchantGoods } from './goods.ts'
import { merchantOrders } from './orders.ts'
import { receipts } from './receipts.ts'
import { merchantShipping } from './shipping.ts'

/** The calls of merchants, who run a shop in the mall or in town. */
export const merchants = [
  ...[merchantAccounts, merchantOrders, merchantCases, merchantFigures],
  ...[merchantShipping, merchantApplications, receipts],
  ...[merchantGoods, merchantCoupons, merchantComments],
]
