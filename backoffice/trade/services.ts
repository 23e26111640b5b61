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

/** What somebody pays for without getting goods. Money is in cents, and a point is worth one. */
export interface Purchase<T> {
  title: string
  price: number
  /** Plain data for whoever delivers it. */
  data: T
  /** How much of it comes from the balance and from points. */
  balance?: number
  points?: number
  /** The shop at whose counter it is paid, and the part of the price that is shared with those who bring buyers. */
  store?: string
  rate?: number
}

const picture: Picture = { icon: 'credit-card', hue: 210 }

/** Gives what was paid for. Says `false` when it can't be had after all: the money then goes back. */
type Delivery<T> = (office: Office, buyer: User, data: T, order: Order) => void | false

const deliveries = new Map<string, Delivery<never>>()

/** What a buyer has begun to pay for and given up, at one shop or with the operator. */
export const unpaidFor = (office: Office, user: User, name: string, store?: string) =>
  unfrozen(trade(office).orders).filter(
    (order) =>
      order.uid === user.uid && order.state === 'open' && order.service?.name === name && order.store === store,
  )

/**
 * Declares something that is paid for like goods, appears in the same books, and is delivered as soon as it is paid:
 * a membership, a card, text messages, a meal at a counter.
 *
 *     const upgrade = service('upgrade', 'U', (office, user, { grade }: { grade: number }) => rise(office, user, grade))
 *     const order = upgrade(office, user, { title: 'VIP季卡', price: 9900, data: { grade: 1 } })
 *     const payment = preparePayment(office, [order], 'alipay')
 *
 * What comes from the balance is taken at once; ask for the pay password before. With too little there is no order. One
 * that its buyer hasn't paid ends with their next one, and gives back what it holds.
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

/** Gives the buyer what they paid for, and tells whether that could be done. */
export function deliver(office: Office, order: Order): boolean {
  const { uid, service } = order
  const buyer = userByUid(office, uid)
  return !service || !buyer || deliveries.get(service.name)?.(office, buyer, service.data as never, order) !== false
}
