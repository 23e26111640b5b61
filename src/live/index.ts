/** What other folders use of live rooms and short videos. */
export type { LiveGoods, LiveRecord } from './record'
