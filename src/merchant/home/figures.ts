import type { Value } from '@/core'
import type { ManagedStore } from '../store'

type Week<T = number> = [T, T, T, T, T, T, T]

/** How one of the merchant's shops does. Those of seven days have today last. */
export interface Figures {
  shop_name: string
  /** What the merchant can withdraw, in yuan. */
  adminuser: { id: Value; username: string; money: string }
  agentName: string
  /** Empty when the merchant has no such shop. */
  manage?: ManagedStore | ''
  /** Orders: to be paid, to be sent or used, on their way, over, and complained about. */
  dfmoney: Value
  dfcargo: Value
  yfcargo: Value
  accomplish: Value
  refund: Value
  /** Goods: off sale, on sale, few left, all. */
  soldout: Value
  putaway: Value
  inventory: Value
  goods: Value
  /** Orders, sales and commissions of each day, and the sales of all seven. */
  yycountData: Week
  ycountData: Week
  commission: Week
  sevenmoney: Value
}

const quietWeek: Week = [0, 0, 0, 0, 0, 0, 0]

/** What stands there until the server has answered. */
export const noFigures: Figures = {
  shop_name: '',
  adminuser: { id: '', username: '', money: '--' },
  agentName: '',
  dfmoney: 0,
  dfcargo: 0,
  yfcargo: 0,
  accomplish: 0,
  refund: 0,
  soldout: 0,
  putaway: 0,
  inventory: 0,
  goods: 0,
  yycountData: quietWeek,
  ycountData: quietWeek,
  commission: quietWeek,
  sevenmoney: 0,
}
