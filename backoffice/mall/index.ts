import { carting } from './cart.ts'
import { lists } from './lists.ts'

/** What the operator's mall and the local shops sell. */
export const mall = [lists, carting]
