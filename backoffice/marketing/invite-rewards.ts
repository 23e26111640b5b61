import { officialUid, userByUid, type User } from '../accounts/users.ts'
import type { Office } from '../office.ts'
import { book } from '../trade/books.ts'
import { whenOrderIs } from '../trade/happenings.ts'
import { spent } from '../trade/orders.ts'
import { trade, type Order } from '../trade/state.ts'

/** The rewards for a fan: for the first order, for all purchases together, and for a friend whom the fan invites. */
export type Reward = 'first' | 'shopping' | 'further'

/** In cents. */
export const rewards: Record<Reward, number> = { first: 300, shopping: 1000, further: 500 }

/** The least amounts of the first order and of all purchases together, in cents. */
export const leastOrder = 2000
export const enoughShopping = 50_000

const names: Record<Reward, string> = { first: '拉新奖励', shopping: '粉丝购物奖励', further: '粉丝拉新奖励' }

/** The bills of all rewards that a user has got. */
export const rewardsOf = (office: Office, { uid }: User) =>
  trade(office).bills.filter((bill) => bill.uid === uid && 'fan' in bill.about)

/** Pays a reward to the user who has invited the fan, unless they have got it already. */
function pay(office: Office, fan: User, reward: Reward) {
  const inviter = userByUid(office, fan.inviter)
  if (!inviter || inviter.uid === officialUid || inviter.state !== 'active') return
  const { bills } = trade(office)
  if (bills.some(({ uid, about }) => uid === inviter.uid && about.fan === fan.uid && about.reward === reward)) return
  const about = { fan: fan.uid, reward }
  book(office, inviter, { purse: 'money', amount: rewards[reward], name: names[reward], about })
}

const isShopping = ({ state, service }: Order) => state === 'done' && !service

/** Pays the rewards for an order, once it can't be returned any more. */
function rewardInviters(office: Office, order: Order) {
  const buyer = userByUid(office, order.uid)
  if (!buyer?.inviter || !isShopping(order)) return
  if (spent(order) >= leastOrder) {
    pay(office, buyer, 'first')
    const inviter = userByUid(office, buyer.inviter)
    if (inviter) pay(office, inviter, 'further')
  }
  const bought = trade(office).orders.filter((one) => one.uid === buyer.uid && isShopping(one))
  if (bought.reduce((sum, one) => sum + spent(one), 0) >= enoughShopping) pay(office, buyer, 'shopping')
}

whenOrderIs('done', rewardInviters)
