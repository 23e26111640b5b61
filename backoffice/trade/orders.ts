import { allUsers, type User } from '../accounts/users.ts'
import { findAnyGoods } from '../wares/shelves.ts'
import { frozen, type Office } from '../office.ts'
import { trade, type Case, type Order, type Sum } from './state.ts'

/** Goods and postage in cents, before deductions. */
export const total = ({ goods, postage }: Sum) => goods + postage

/** The buyer's whole payment for an order, in cents: money, balance and points. */
export const spent = ({ sum }: Pick<Order, 'sum'>) => total(sum) - sum.coupon

/** The amount that is paid through a provider, in cents. */
export const rest = (sum: Sum) => total(sum) - sum.coupon - sum.balance - sum.points

export const findOrder = (office: Office, id: string | number | undefined): Order | undefined =>
  trade(office).orders.find((order) => order.id === Number(id))

/** A user's orders, the newest first. */
export const ordersOf = (office: Office, { uid }: Pick<User, 'uid'>) =>
  trade(office)
    .orders.filter((order) => order.uid === uid)
    .reverse()

/** The goods of an order. `undefined` if it was placed neither in the mall nor in a local shop. */
export const goodsOfOrder = (office: Office, { source, goodsId }: Order) =>
  source === 'Z' || source === 'O' ? findAnyGoods(office, source, goodsId) : undefined

/** For how many days a voucher of a local shop can be used. */
export const daysToUse = (office: Office, order: Order) => goodsOfOrder(office, order)?.useDays ?? 90

/** The merchant of an order. `undefined` if the operator runs the shop. */
export const merchantOf = (office: Office, { store }: Pick<Order, 'store'>) =>
  allUsers(office).find(({ merchant }) => store && [merchant?.mallStoreId, merchant?.o2oStoreId].includes(store))

/** Whether an order was neither cancelled nor refunded. It may be unpaid. */
export const isValid = ({ state }: Order) => state !== 'void' && state !== 'refunded'

/** Whether an order is a purchase at a shop. Memberships, services and money paid in aren't. */
export const isPurchase = ({ source }: Order) => !['U', 'N', 'T'].includes(source)

/** A user's valid orders of some goods, unpaid ones included. */
export const purchasesOf = (office: Office, { uid }: User, { letter, id }: { letter: string; id: string }) =>
  trade(office).orders.filter(
    (order) => order.uid === uid && order.source === letter && order.goodsId === id && isValid(order),
  )

/** How many pieces of some goods a user has ordered. */
export const piecesBought = (office: Office, user: User, goods: { letter: string; id: string }) =>
  purchasesOf(office, user, goods).reduce((sum, { count }) => sum + count, 0)

export const isReviewed = (office: Office, { id }: Order) => trade(office).reviewed.some(({ order }) => order === id)

export const noteReview = (office: Office, { id }: Order) => void trade(office).reviewed.push(frozen({ order: id }))

/** The latest after-sale case of an order, unless the buyer has withdrawn it. */
export const caseOf = (office: Office, { id }: Order): Case | undefined =>
  trade(office).cases.findLast(({ order, state }) => order === id && state !== 'withdrawn')

/** Whether customer service is looking into a case. */
export const isBeingJudged = ({ state, calls, isJudged }: Case) => state === 'refused' && calls > 0 && !isJudged

/** Whether a case is still under way. Until it ends the order stays in its state. */
export const isOpen = (claim: Case) =>
  claim.state === 'refused' ? isBeingJudged(claim) : claim.state !== 'done' && claim.state !== 'withdrawn'

export const hasOpenCase = (office: Office, order: Order) => {
  const found = caseOf(office, order)
  return found !== undefined && isOpen(found)
}
