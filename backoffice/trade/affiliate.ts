import type { User } from '../accounts/users.ts'
import { finalPrice, type Goods } from '../goods/catalogue.ts'
import { announce } from '../messages/books.ts'
import type { Office } from '../office.ts'
import { incomesFrom } from './incomes.ts'
import { dueTime } from './patience.ts'
import { nextId, trade, type Order } from './state.ts'

/** Books an order that somebody placed on an outside platform, under the platform's number. It is paid there. */
export function bookOrder(office: Office, user: User, goods: Goods, number: string, subsidy?: Order['subsidy']): Order {
  const { orders } = trade(office)
  const paid = finalPrice(goods) - (subsidy?.kind === 'gift' ? subsidy.amount : 0)
  const now = office.seconds()
  const order: Order = {
    id: nextId(orders),
    number,
    part: number,
    source: goods.letter,
    uid: user.uid,
    state: 'paid',
    since: { open: now, paid: now },
    goodsId: goods.id,
    title: goods.title,
    picture: goods.pictures[0],
    choice: '',
    count: 1,
    sum: { price: paid, goods: paid, postage: 0, coupon: 0, balance: 0, points: 0 },
    // What its platform sells for less elsewhere earns nothing.
    incomes: goods.compared ? [] : incomesFrom(office, user, { paid, rate: goods.rate }),
    subsidy,
  }
  order.due = dueTime(office, order)
  orders.push(order)
  announce(office, order)
  return order
}
