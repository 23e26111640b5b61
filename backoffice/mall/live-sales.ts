import { fromAbove } from '../from-above.ts'
import type { Office } from '../office.ts'
import type { Live } from '../trade/state.ts'

/**
 * The live room or video in which a buyer has found some goods, as their phone says. An anchor earns by it only when the
 * goods are really sold there: otherwise anybody could name anyone.
 */
export const [soldIn, sellsLive] = fromAbove(
  (_office: Office, _said: Partial<Live>, _goodsId: string): Live | undefined => undefined,
)
