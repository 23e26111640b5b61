import { userByUid, type User } from '../accounts/users.ts'
import type { Picture } from '../goods/catalogue.ts'
import { portion } from '../goods/commission.ts'
import { unfrozen, type Office } from '../office.ts'
import { balance, points } from './books.ts'
import { incomesFrom } from './incomes.ts'
import { move, takeFor } from './moves.ts'
import { orderNumber } from './numbers.ts'
import { dueTime } from './plans.ts'
import { nextId, trade, type Order, type ServiceSource } from './state.ts'

/** The purchase of a service. Amounts are in cents, and a point is worth one. */
export interface Purchase<T> {
  title: string
  price: number
  /** Plain data for `deliverService`. */
  data: T
  /** How much of the price comes from the balance. */
  balance?: number
  /** How much of the price comes from points. */
  points?: number
  /** For payments at a counter: the shop. */
  store?: string
  /** For payments at a counter: the part of the price that the shop pays as commission. */
  rate?: number
}

const picture: Picture = { icon: 'credit-card', hue: 210 }

/** Delivers a service. `false` if it can't be delivered after all: then the buyer is refunded. */
type Delivery<T> = (office: Office, buyer: User, data: T, order: Order) => void | false

const deliveries = new Map<string, Delivery<never>>()

/** Unpaid orders of a service by one user, at one shop or with the operator. */
export const unpaidFor = (office: Office, user: User, name: string, store?: string) =>
  unfrozen(trade(office).orders).filter(
    (order) =>
      order.uid === user.uid && order.state === 'open' && order.service?.name === name && order.store === store,
  )

/**
 * Declares a service: something that is paid like goods and delivered at once, such as a membership or text messages.
 *
 *     const upgrade = service('upgrade', 'U', (office, user, { grade }: { grade: number }) => rise(office, user, grade))
 *     const order = upgrade(office, user, { title: 'VIP季卡', price: 9900, data: { grade: 1 } })
 *     const payment = preparePayment(office, [order], 'alipay')
 *
 * The part from the balance is taken at once, so ask for the pay password before. Without enough balance or points
 * there is no order. A new order cancels the user's unpaid ones for the same service.
 */
export function service<T>(name: string, source: ServiceSource, deliver: Delivery<T>) {
  if (deliveries.has(name)) throw new Error(`Two services are called ${name}`)
  deliveries.set(name, deliver)
  return (office: Office, user: User, purchase: Purchase<T>): Order | undefined => {
    const { title, price, data, store, rate = 0 } = purchase
    const { balance: fromBalance = 0, points: fromPoints = 0 } = purchase
    for (const order of unpaidFor(office, user, name, store)) move(office, order, 'cancel', 'buyer')
    if (fromBalance > balance(office, user) || fromPoints > points(office, user)) return
    const { orders } = trade(office)
    const number = orderNumber(office)
    const earning = { paid: price, rate }
    const order: Order = {
      id: nextId(orders),
      number,
      part: `${number}01`,
      source,
      uid: user.uid,
      state: 'open',
      since: { open: office.seconds() },
      goodsId: '',
      title,
      picture,
      choice: '',
      count: 1,
      sum: { price, goods: price, postage: 0, coupon: 0, balance: fromBalance, points: fromPoints },
      incomes: rate ? incomesFrom(office, user, earning) : [],
      fee: portion(earning),
      store,
      service: { name, data },
    }
    order.due = dueTime(office, order)
    orders.push(order)
    takeFor(office, order)
    return order
  }
}

/** Delivers the service of an order. `false` if that isn't possible. */
export function deliverService(office: Office, order: Order): boolean {
  const { uid, service } = order
  const buyer = userByUid(office, uid)
  return !service || !buyer || deliveries.get(service.name)?.(office, buyer, service.data as never, order) !== false
}
