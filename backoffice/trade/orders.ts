import { allUsers, type User } from '../accounts/users.ts'
import { findAnyGoods } from '../wares/shelves.ts'
import { frozen, type Office } from '../office.ts'
import { trade, type Case, type Order, type Sum } from './state.ts'

/** What goods and delivery cost, before anything is taken off. */
export const total = ({ goods, postage }: Sum) => goods + postage

/** What buyers gave for an order, whatever they paid with. */
export const spent = ({ sum }: Pick<Order, 'sum'>) => total(sum) - sum.coupon

/** What is paid from outside. */
export const rest = (sum: Sum) => total(sum) - sum.coupon - sum.balance - sum.points

export const findOrder = (office: Office, id: string | number | undefined): Order | undefined =>
  trade(office).orders.find((order) => order.id === Number(id))

/** What a user bought, the newest first. */
export const ordersOf = (office: Office, { uid }: Pick<User, 'uid'>) =>
  trade(office)
    .orders.filter((order) => order.uid === uid)
    .reverse()

/** The goods of an order of the mall or of a local shop. */
export const goodsIn = (office: Office, { source, goodsId }: Order) =>
  source === 'Z' || source === 'O' ? findAnyGoods(office, source, goodsId) : undefined

/** For how many days a local shop hands over what was paid. */
export const daysToUse = (office: Office, order: Order) => goodsIn(office, order)?.useDays ?? 90

/** The user who runs the shop of an order; nobody when the operator does. */
export const merchantOf = (office: Office, { store }: Pick<Order, 'store'>) =>
  allUsers(office).find(({ merchant }) => store && [merchant?.mallStoreId, merchant?.o2oStoreId].includes(store))

/** Whether an order still counts: it was neither given up nor returned. */
export const isValid = ({ state }: Order) => state !== 'void' && state !== 'refunded'

/** Whether goods or a shop were paid, and not a service of the operator's own, such as a level or text messages. */
export const isPurchase = ({ source }: Order) => !['U', 'N', 'T'].includes(source)

/** What a user has bought of some goods or is about to pay. */
export const purchasesOf = (office: Office, { uid }: User, { letter, id }: { letter: string; id: string }) =>
  trade(office).orders.filter(
    (order) => order.uid === uid && order.source === letter && order.goodsId === id && isValid(order),
  )

/** How many pieces that are. */
export const piecesBought = (office: Office, user: User, goods: { letter: string; id: string }) =>
  purchasesOf(office, user, goods).reduce((sum, { count }) => sum + count, 0)

export const isReviewed = (office: Office, { id }: Order) => trade(office).reviewed.some(({ order }) => order === id)

export const noteReview = (office: Office, { id }: Order) => void trade(office).reviewed.push(frozen({ order: id }))

/** The latest after-sale case about an order. One that the buyer took back is none. */
export const caseOf = (office: Office, { id }: Order): Case | undefined =>
  trade(office).cases.findLast(({ order, state }) => order === id && state !== 'withdrawn')

/** Whether buyer and shop are still at it. Until they are done the order stays where it is. */
export const isOpen = ({ state, calls, isJudged }: Case) =>
  state === 'refused' ? calls > 0 && !isJudged : state !== 'done' && state !== 'withdrawn'

export const hasOpenCase = (office: Office, order: Order) => {
  const found = caseOf(office, order)
  return found !== undefined && isOpen(found)
}
