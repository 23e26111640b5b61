import type { Value } from '@/core'
import type { ManagedStore } from '../store'

type Week<T = number> = [T, T, T, T, T, T, T]

/** The figures of one of the merchant's shops. Lists of seven days end with today. */
export interface Figures {
  shop_name: string
  /** The merchant. `money` is what they can withdraw, in yuan. */
  adminuser: { id: Value; username: string; money: string }
  agentName: string
  /** Empty if the merchant has no shop of this kind. */
  manage?: ManagedStore | ''
  /** The number of orders that aren't paid yet. */
  dfmoney: Value
  /** The number of orders that have to be sent or used. */
  dfcargo: Value
  /** The number of orders that were sent. */
  yfcargo: Value
  /** The number of finished orders. */
  accomplish: Value
  /** The number of orders with a case. */
  refund: Value
  /** The number of goods off the shelf. */
  soldout: Value
  /** The number of goods on sale. */
  putaway: Value
  /** The number of goods with little stock. */
  inventory: Value
  /** The number of all goods. */
  goods: Value
  /** The number of orders on each day. */
  yycountData: Week
  /** The sales of each day. */
  ycountData: Week
  /** The commissions of each day. */
  commission: Week
  /** The sales of all seven days. */
  sevenmoney: Value
}

const emptyWeek: Week = [0, 0, 0, 0, 0, 0, 0]

/** The figures before the server has answered. */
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
  yycountData: emptyWeek,
  ycountData: emptyWeek,
  commission: emptyWeek,
  sevenmoney: 0,
}
