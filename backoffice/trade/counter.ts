import type { User } from '../accounts/users.ts'
import type { Office } from '../office.ts'
import { service, unpaidFor } from './services.ts'
import type { Order } from './state.ts'

const payment = service('counter', 'D', () => undefined)

/** Payments at a merchant's counter that the user has begun and not finished. */
export const unpaidAt = (office: Office, user: User, { merchant }: User) =>
  unpaidFor(office, user, 'counter', merchant!.o2oStoreId)

/**
 * Makes an order for a payment at the counter of a local shop. `undefined` if there is too little balance or points.
 */
export function payAtCounter(
  office: Office,
  user: User,
  merchant: User,
  { price, balance, points }: { price: number; balance?: number; points?: number },
): Order | undefined {
  const { o2oStoreId: store, rules, account } = merchant.merchant!
  const title = `付款给${account?.username ?? merchant.username}`
  return payment(office, user, { title, price, balance, points, data: null, store, rate: rules.o2o.goods_lv / 100 })
}
