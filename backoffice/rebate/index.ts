import { privilegeCards } from './cards.ts'
import './designs.ts'
import './entries.ts'
import { privileges } from './goods.ts'

/** Outside rebate shops and the privilege card. */
export const rebate = [privilegeCards, privileges]
