import type { User } from '../accounts/users.ts'
import type { Office } from '../office.ts'
import { service, unpaidFor } from './services.ts'
import type { Order } from './state.ts'

const meal = service('counter', 'D', () => undefined)

/** What somebody has begun to pay at a merchant's counter and given up. */
export const unpaidAt = (office: Office, user: User, { merchant }: User) =>
  unpaidFor(office, user, 'counter', merchant!.o2oStoreId)

/** Pays a merchant at the counter of their local shop. With too little balance or points there is no order. */
export function payAtCounter(
  office: Office,
  user: User,
  merchant: User,
  { price, balance, points }: { price: number; balance?: number; points?: number },
): Order | undefined {
  const { o2oStoreId: store, rules, account } = merchant.merchant!
  const title = `付款给${account?.username ?? merchant.username}`
  return meal(office, user, { title, price, balance, points, data: null, store, rate: rules.o2o.goods_lv / 100 })
}
