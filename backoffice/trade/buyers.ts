import type { User } from '../accounts/users.ts'
import type { Office } from '../office.ts'
import { piecesBought } from './orders.ts'
import type { MallGoods } from '../wares/goods.ts'

/** How many more pieces a user may buy. `undefined` if there is no limit. */
export const piecesLeft = (office: Office, user: User | undefined, goods: MallGoods) =>
  goods.quota ? Math.max(goods.quota - (user ? piecesBought(office, user, goods) : 0), 0) : undefined

/** Whether the user's grade is high enough to buy these goods. */
export const mayBuy = (user: User | undefined, { level }: MallGoods) => (user?.grade ?? 0) >= level
