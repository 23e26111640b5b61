import type { User } from '../../accounts/users.ts'
import { levels } from '../../accounts/levels.ts'
import { dayAfter, dayAt, type Day } from '../../core/calendar.ts'
import { finalPrice, goodsOn, type Goods } from '../../goods/catalogue.ts'
import { dice } from '../../core/random.ts'
import { slice, unsavedSlice, type Office } from '../../office.ts'
import { declareSubsidies } from '../../trade/affiliate.ts'
import { isValid } from '../../trade/orders.ts'
import { trade, type Order } from '../../trade/state.ts'

/** Gifts lower the price of Taobao goods. Refunds give a part of the price back after the purchase. */
export type Campaign = 'gift' | 'refund'

interface Terms {
  /** The lowest grade that takes part. */
  grade: number
  /** How often members of each grade may take part in a period, besides one time that all have. */
  times: number[]
}

export const unlimited = 999_990

export const terms = unsavedSlice('subsidies', (): Record<Campaign, Terms> => ({
  gift: { grade: 0, times: [2, 5, 10, unlimited] },
  refund: { grade: 0, times: [0, 1, 2, 5] },
}))

/** A week that begins on Monday. */
export interface Period {
  first: Day
  /** Seconds. */
  start: number
  end: number
}

/** The present period, or the one so many weeks `away`. */
export function periodOf(office: Office, away = 0): Period {
  const today = dayAt(office.seconds())
  const first = dayAfter(today, 7 * away - ((today.weekday + 6) % 7))
  return { first, start: first.at(0), end: dayAfter(first, 7).at(0) }
}

/** Goods of a campaign with their subsidy. Money is in cents. */
export interface Offer {
  goods: Goods
  amount: number
  /** How many subsidies there are for the goods. `taken` are gone. */
  total: number
  taken: number
}

const isBetween = (from: number, to: number) => (goods: Goods) =>
  !goods.compared && finalPrice(goods) >= from && finalPrice(goods) <= to

const shelves: Record<Campaign, readonly Goods[]> = {
  gift: goodsOn('tb').filter(isBetween(1500, 15_000)),
  refund: goodsOn('tb').filter(isBetween(500, 4000)),
}

const amounts: Record<Campaign, (price: number) => number> = {
  gift: (price) => Math.max(Math.round(price / 500) * 100, 100),
  // Goods below 20 yuan are free in the end.
  refund: (price) => (price < 2000 ? price : 2000),
}

const offersIn = 6

/** The offers of a period. The number of taken subsidies grows with time. */
export function offersOf(office: Office, campaign: Campaign, period: Period): Offer[] {
  const roll = dice(`${campaign} ${period.first.number}`)
  const passed = Math.min((office.seconds() - period.start) / (period.end - period.start), 1)
  return roll.some(shelves[campaign], offersIn).map((goods, index) => {
    const total = roll.between(3, 30) * 10
    // The last offer is always gone soon. Of the others some subsidies are left until the end.
    const pace = index === offersIn - 1 ? 50 : 0.3 + roll.next() * 0.6
    const others = Math.floor(total * Math.min(Math.max(passed * pace, 0), 1))
    const taken = Math.min(others + takersOf(office, campaign, goods, period), total)
    return { goods, amount: amounts[campaign](finalPrice(goods)), total, taken }
  })
}

interface Claim {
  uid: number
  goodsId: string
  /** Cents. */
  amount: number
  /** Seconds. */
  time: number
}

/** The gifts that members have claimed. */
const claims = slice('cash-gifts', () => ({ list: [] as Claim[] }))

const claimsIn = (office: Office, { start, end }: Period) =>
  claims(office).list.filter(({ time }) => time >= start && time < end)

export const claimOf = (office: Office, user: User | undefined, goodsId: string) =>
  claimsIn(office, periodOf(office)).find((claim) => claim.uid === user?.uid && claim.goodsId === goodsId)

const ordersIn = (office: Office, campaign: Campaign, { start, end }: Period): Order[] =>
  trade(office).orders.filter(
    (order) =>
      order.subsidy?.kind === campaign && order.since.paid! >= start && order.since.paid! < end && isValid(order),
  )

/** The subsidies that users have taken: claimed gifts, or purchases with a refund. */
const usesIn = (office: Office, campaign: Campaign, period: Period): Pick<Claim, 'uid' | 'goodsId'>[] =>
  campaign === 'gift' ? claimsIn(office, period) : ordersIn(office, campaign, period)

const takersOf = (office: Office, campaign: Campaign, goods: Goods, period: Period) =>
  usesIn(office, campaign, period).filter(({ goodsId }) => goodsId === goods.id).length

/** The names of the levels that take part, from the lowest on. */
export const admitted = (office: Office, campaign: Campaign) =>
  levels.slice(terms(office)[campaign].grade).map(({ name }) => name)

/** How often a user may still take part in this period, or why they can't. Guests see what new members get. */
export function eligibilityOf(office: Office, campaign: Campaign, user: User | undefined) {
  const { grade, times } = terms(office)[campaign]
  const used = usesIn(office, campaign, periodOf(office)).filter(({ uid }) => uid === user?.uid).length
  const own = user?.grade ?? 0
  const free = Math.max(1 - used, 0)
  const usual = times[own] >= unlimited ? unlimited : Math.max(times[own] - Math.max(used - 1, 0), 0)
  const refusal = own < grade ? `${levels[grade].name}及以上等级可参与` : free + usual ? '' : '本期资格已用光'
  return { free, usual, refusal }
}

export const offerFor = (office: Office, campaign: Campaign, goodsId: string) =>
  offersOf(office, campaign, periodOf(office)).find(({ goods }) => goods.id === goodsId)

/** Claims a gift for a user, or returns why that isn't possible. A claimed gift can be claimed again without effect. */
export function claim(office: Office, user: User, goodsId: string): string | undefined {
  if (claimOf(office, user, goodsId)) return
  const offer = offerFor(office, 'gift', goodsId)
  if (!offer) return '活动已结束'
  const { refusal } = eligibilityOf(office, 'gift', user)
  if (refusal) return refusal
  if (offer.taken >= offer.total) return '淘礼金已领完'
  claims(office).list.push({ uid: user.uid, goodsId, amount: offer.amount, time: office.seconds() })
}

/** The parameter in links to goods that names the campaign. */
const mark = 'subsidy'

export const campaignLink = (link: string, campaign: Campaign) => `${link}&${mark}=${campaign}`

declareSubsidies((office, user, goods, address) => {
  const wanted = new URL(address, 'http://localhost').searchParams.get(mark)
  if (!user) return
  if (wanted === 'gift') {
    const claim = claimOf(office, user, goods.id)
    const isUsed = ordersIn(office, 'gift', periodOf(office)).some(
      ({ uid, goodsId }) => uid === user.uid && goodsId === goods.id,
    )
    return claim && !isUsed ? { kind: 'gift', amount: claim.amount } : undefined
  }
  if (wanted !== 'refund' || eligibilityOf(office, 'refund', user).refusal) return
  const offer = offerFor(office, 'refund', goods.id)
  return offer && offer.taken < offer.total ? { kind: 'refund', amount: offer.amount } : undefined
})
