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
  /** Numbers of orders: not paid yet; to be sent or used; sent; finished; with a case. */
  dfmoney: Value
  dfcargo: Value
  yfcargo: Value
  accomplish: Value
  refund: Value
  /** Numbers of goods: off the shelf; on sale; with little stock; all. */
  soldout: Value
  putaway: Value
  inventory: Value
  goods: Value
  /** The orders, sales and commissions of each day, and the sales of all seven days. */
  yycountData: Week
  ycountData: Week
  commission: Week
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
