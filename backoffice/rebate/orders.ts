import type { User } from '../accounts/users.ts'
import { endpoints, forUser, ok, refuse } from '../endpoints.ts'
import { yuan } from '../money.ts'
import type { Office } from '../office.ts'
import { bookPurchase } from '../trade/affiliate.ts'
import { isValid, total } from '../trade/orders.ts'
import { trade, type Order, type State } from '../trade/state.ts'
import { findShop, logo, sellsTravel, type RebateShop, type Ware } from './shops/index.ts'

/** Books a member's purchase in a shop. An order that is reported again is booked only once. */
export function bookRebate(office: Office, user: User, shop: RebateShop, ware: Ware, count: number, number: string) {
  if (rebateOrder(office, number)) return
  const { title, picture, price, rate } = ware
  const goodsId = `${shop.id}-${ware.id}`
  bookPurchase(office, user, { source: 'R', goodsId, title, picture, price, rate, count }, number)
}

export const rebateOrder = (office: Office, number: string | undefined) =>
  trade(office).orders.find((order) => order.source === 'R' && order.number === number)

const shopOf = ({ goodsId }: Order) => findShop(goodsId.split('-')[0])

/** Whether an order is for a journey or a stay. */
export function isJourney(order: Order) {
  const shop = order.source === 'R' && shopOf(order)
  return shop ? sellsTravel(shop) : false
}

const words: Partial<Record<State, string>> = { done: '已结算', void: '已失效', refunded: '退款售后' }

/** The fields that the list of these orders has besides the usual ones, or in place of them. */
export function shopFields(order: Order) {
  const shop = shopOf(order)
  return {
    img: shop && logo(shop),
    adzone_name: shop?.name ?? '返利商城',
    order_status: words[order.state] ?? '已付款',
    // Cancelled and returned orders earn nothing.
    ...(!isValid(order) && { expected: 0 }),
  }
}

export const rebateOrders = endpoints({
  /** The goods of an order, for its buyer and for those who earn by it. */
  'rebate_shop/orderDetail': forUser(({ office, user, fields }) => {
    const order = rebateOrder(office, fields.order)
    const isConcerned = order && (order.uid === user.uid || order.incomes.some(({ uid }) => uid === user.uid))
    if (!isConcerned) return refuse('订单不存在')
    return ok([{ title: order.title, total_num: order.count, order_price: yuan(total(order.sum)) }])
  }),
})
