import type { User } from '../accounts/users.ts'
import { appSettings } from '../core/settings.ts'
import { finalPrice, type Goods } from '../goods/catalogue.ts'
import { fromAbove } from '../from-above.ts'
import type { Office } from '../office.ts'
import { tellState } from './happenings.ts'
import { incomesFrom } from './incomes.ts'
import { dueTime } from './plans.ts'
import { nextId, trade, type Order } from './state.ts'

/** A purchase on an outside platform or in a rebate shop, as the seller reports it. The buyer has paid there. */
interface Purchase extends Pick<Order, 'source' | 'goodsId' | 'title' | 'picture' | 'subsidy' | 'sharePoints'> {
  /** One piece, in cents. */
  price: number
  count?: number
  /** The commission that the seller pays, as a part of the price: 0.2 is 20 %. */
  rate: number
  /** When it was bought, in seconds. By default now. */
  time?: number
}

/** Books a purchase that was made elsewhere, under the number that it has there. */
export function bookPurchase(office: Office, user: User, purchase: Purchase, number: string): Order {
  const { orders } = trade(office)
  const { price, count = 1, rate, time = office.seconds(), ...what } = purchase
  const paid = price * count
  const order: Order = {
    id: nextId(orders),
    number,
    part: number,
    uid: user.uid,
    state: 'paid',
    since: { open: time, paid: time },
    choice: '',
    count,
    sum: { price, goods: paid, postage: 0, coupon: 0, balance: 0, points: 0 },
    incomes: incomesFrom(office, user, { paid, rate }),
    ...what,
  }
  order.due = dueTime(office, order)
  orders.push(order)
  tellState(office, order, 'paid')
  return order
}

/**
 * A campaign's subsidy for goods that a user buys at this address. Users can change the address, so the campaign checks
 * whether the user may have the subsidy.
 */
export const [subsidyAt, declareSubsidies] = fromAbove(
  (_office: Office, _user: User | undefined, _goods: Goods, _address: string): Order['subsidy'] => undefined,
)

/** The price on the platform, in cents, after the gift of a campaign. */
export const priceWith = (goods: Goods, subsidy: Order['subsidy']) =>
  finalPrice(goods) - (subsidy?.kind === 'gift' ? subsidy.amount : 0)

/** The points that the page for sharing promises to members of the lowest level. It promises the others their commission. */
const sharing = appSettings({ score: 20 }, 'share')

interface OrderFacts extends Partial<Pick<Purchase, 'subsidy' | 'time'>> {
  /** Another user ordered, by a link that the user has shared. */
  isByLink?: boolean
}

/** Books an order that was placed on an outside platform, for the user who earns by it. */
export const bookOrder = (
  office: Office,
  user: User,
  goods: Goods,
  number: string,
  { subsidy, time, isByLink = false }: OrderFacts = {},
) =>
  bookPurchase(
    office,
    user,
    {
      source: goods.letter,
      goodsId: goods.id,
      title: goods.title,
      picture: goods.pictures[0],
      subsidy,
      sharePoints: isByLink && user.grade === 0 ? sharing(office).score : undefined,
      time,
      price: priceWith(goods, subsidy),
      // The platform pays nothing for a user's own order of goods whose prices it compares.
      rate: goods.compared && !isByLink ? 0 : goods.rate,
    },
    number,
  )
