import { fromAbove } from '../from-above.ts'
import type { Office } from '../office.ts'
import type { LiveSource } from '../trade/state.ts'

/**
 * The live room or video in which the buyer found the goods, according to the app. The folder `live` checks that they
 * are sold there, as the anchor earns by it.
 */
export const [soldIn, declareLiveSales] = fromAbove(
  (_office: Office, _said: Partial<LiveSource>, _goodsId: string): LiveSource | undefined => undefined,
)
