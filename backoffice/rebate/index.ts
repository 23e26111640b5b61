import { privilegeCards } from './cards.ts'
import './entries.ts'

/** Outside rebate shops and the privilege card. */
export const rebate = [privilegeCards]
