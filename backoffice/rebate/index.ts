import { privilegeCards } from './cards.ts'
import './designs.ts'
import { directory } from './directory.ts'
import './entries.ts'
import { privileges } from './goods.ts'
import { rebateOrders } from './orders.ts'
import './tour.ts'

/** The outside shops that pay a rebate, and the privilege card. */
export const rebate = [privilegeCards, privileges, directory, rebateOrders]
