import { allUsers, isFan, officialUid, userByUid, wasThere, type Merchant, type User } from '../accounts/users.ts'
import { goodsOn } from '../goods/catalogue.ts'
import type { Platform } from '../goods/platforms.ts'
import { dice, digits, type Dice } from '../core/random.ts'
import { couponsFor } from '../wares/coupon-book.ts'
import { takeCoupon } from '../trade/holdings.ts'
import { openingGoods } from '../wares/shelves.ts'
import { type MallGoods, type ShopLetter } from '../wares/goods.ts'
import { cities } from '../wares/cities.ts'
import { liveActions } from '../live/past.ts'
import { mayResell, resaleOf } from '../mall/small-shops.ts'
import { campaignActions } from '../marketing/past.ts'
import { Office, frozen } from '../office.ts'
import { rebateActions } from '../rebate/past.ts'
import { bookOrder } from '../trade/affiliate.ts'
import { balance, book } from '../trade/books.ts'
import { passTime } from '../trade/clock.ts'
import { payAtCounter } from '../trade/counter.ts'
import { purchasesAt } from './customers.ts'
import './former-payments.ts'
import { receiverOrInvented } from '../trade/homes.ts'
import { move } from '../trade/moves.ts'
import { place, type OrderRequest } from '../trade/place.ts'
import { emptyTrade, declarePast, type Order, type Trade } from '../trade/state.ts'
import {
  complaint,
  ordered,
  payOrder,
  received,
  shipped,
  stories,
  used,
  type TimedAction,
  type Story,
} from '../trade/stories.ts'
import { withdraw } from '../trade/withdrawals.ts'

/*
 * Makes the orders, bills and coupons of the months before an office opened. It uses the same functions as later orders, so
 * that all figures agree. Random choices have fixed seeds.
 */

/* All times here are in hours. */
const hoursInDay = 24
const longestAgo = 150 * hoursInDay

/** The latest orders of each member: how many hours ago each was placed, where, and what has happened to it. */
const latest: [ago: number, letter: ShopLetter, story: Story][] = [
  [200, 'Z', received],
  [90, 'Z', received],
  [50, 'O', used],
  [46, 'Z', shipped],
  [20, 'O', ordered],
  [9, 'Z', [...ordered, [1, complaint('refund', '卖家发错货')]]],
  [3, 'Z', []],
  [1.5, 'Z', ordered],
]

/** How many days pass between two purchases: of members, by grade, and of their fans. */
const habits = [6, 5, 4, 4]
const fanHabit = 12

/** Whether the members played here may buy some goods: cheap ones, which don't raise the buyer's level. */
export const isAffordable = ({ price, grants }: MallGoods) => price < 30_000 && !grants

/** The city in whose local shops a user buys. */
export function cityOf(office: Office, user: User): string {
  const { address } = receiverOrInvented(office, user)
  return (cities.find(({ name }) => address.includes(name)) ?? cities[0]).name
}

/** The more often a platform is listed, the more is bought there. */
const platforms: Platform[] = ['tb', 'tb', 'tb', 'tb', 'tb', 'jd', 'jd', 'pdd', 'pdd', 'vip', 'mgj', 'suning']

/** Random goods of an outside platform. Goods that sell well are more likely. */
export function outsideGoods(roll: Dice) {
  const offered = goodsOn(roll.pick(platforms))
  return offered[roll.skewed(1, Math.min(offered.length, 300)) - 1]
}

/** Before the first day, members with a small shop sold all goods there. */
const resaleBefore: typeof resaleOf = (office, uid) => {
  const seller = userByUid(office, Number(uid))
  return seller?.mobile && mayResell(office, seller) ? { seller, markup: 10 } : undefined
}

/** Buys goods in the mall or in a local shop. Some fans buy them in the small shop of their inviter, if it has them. */
export function buy(
  office: Office,
  user: User,
  goods: MallGoods,
  roll: Dice,
  more: Partial<OrderRequest> = {},
  resale = resaleBefore,
): Order | undefined {
  const inStock = goods.variants.filter(({ stock }) => stock)
  const attr = inStock.length ? roll.pick(inStock).attr : []
  const inviter = roll.chance(0.3) && isFan(user) ? user.inviter : undefined
  const request = { goods, attr, count: roll.chance(0.2) ? 2 : 1, resale: resale(office, inviter, goods), ...more }
  const orders = place(office, user, [request], {
    receiver: receiverOrInvented(office, user),
    balance: roll.chance(0.3) && balance(office, user) > goods.price,
  })
  return typeof orders === 'string' ? undefined : orders[0]
}

/** A list of actions with the number of hours since they happened. `play` runs them in order. */
class Timeline {
  readonly #events: { ago: number; act: () => void }[] = []
  readonly #now: number

  constructor(readonly office: Office) {
    this.#now = office.now()
  }

  /** How many hours ago a moment was. The moment is in seconds. */
  since = (moment: number) => (this.#now / 1000 - moment) / 3600

  /** The moment so many hours ago, in seconds. */
  before = (ago: number) => this.#now / 1000 - ago * 3600

  /** Adds an action. One in the future is left out. */
  plan(ago: number, act: () => void) {
    if (ago > 0) this.#events.push({ ago, act })
  }

  /** Adds an order and everything that happens to it. */
  planOrder(ago: number, order: () => Order | undefined, story: Story) {
    let placed: Order | undefined
    this.plan(ago, () => (placed = order()))
    for (const [after, then] of story) this.plan(ago - after, () => placed && then(this.office, placed))
  }

  play() {
    for (const { ago, act } of this.#events.sort((one, other) => other.ago - one.ago))
      this.office.at(this.#now - ago * 3_600_000, () => {
        passTime(this.office)
        act()
      })
    // The first request expects everything to be done that was due by now.
    passTime(this.office)
  }
}

/** The goods that were sold before the first day: at the shops of the only merchant, and at those of the operator. */
function shelvesOf(office: Office, { mallStoreId, o2oStoreId }: Partial<Merchant> = {}) {
  const isMerchants = ({ store }: MallGoods) => store.id === mallStoreId || store.id === o2oStoreId
  const offered = (letter: ShopLetter) => openingGoods[letter].filter(isAffordable)
  const shelf = (letter: ShopLetter) => offered(letter).filter((goods) => !isMerchants(goods))
  const [mall, local] = [shelf('Z'), shelf('O')]
  const nearby: Partial<Record<string, MallGoods[]>> = {}
  return {
    merchants: { Z: offered('Z').filter(isMerchants), O: offered('O').filter(isMerchants) },
    /** The operator's goods that a user may have bought. In local shops, these are only goods of the user's city. */
    for(user: User, letter: ShopLetter) {
      if (letter === 'Z') return mall
      const city = cityOf(office, user)
      return (nearby[city] ??= local.filter(({ store }) => store.city === city))
    },
  }
}

type Shelves = ReturnType<typeof shelvesOf>

/** Plans the orders of fans at the merchant's shops. */
function planCustomers(timeline: Timeline, merchant: User, shelves: Shelves) {
  const { office } = timeline
  const roll = dice(`customers ${merchant.uid}`)
  const customers = allUsers(office).filter(({ mobile, uid }) => !mobile && uid !== officialUid)
  for (const { ago, letter, story, ...more } of purchasesAt(office, roll)) {
    const known = customers.filter((user) => wasThere(user, timeline.before(ago)))
    const goods = shelves.merchants[letter]
    if (!known.length || !goods.length) continue
    const user = roll.pick(known)
    timeline.planOrder(ago, () => buy(office, user, roll.pick(goods), roll, more), story)
  }
}

/** Plans the orders of a user on outside platforms, in the mall and in local shops. */
function planPurchases(timeline: Timeline, user: User, joined: number, shelves: Shelves, roll: Dice) {
  const { office } = timeline
  const inShop = (ago: number, letter: ShopLetter, story: Story) => {
    const goods = shelves.for(user, letter)
    timeline.planOrder(ago, () => buy(office, user, roll.pick(goods), roll), story)
  }
  const habit = (user.mobile ? habits[user.grade] : fanHabit) * hoursInDay
  const last = Math.max(timeline.since(user.seen), 2)
  for (let ago = joined - roll.next() * habit; ago > last; ago -= habit * (0.3 + 1.4 * roll.next())) {
    const letter = roll.pick([...'ZO-------']) as ShopLetter | '-'
    if (letter !== '-') inShop(ago, letter, roll.pick(stories[letter]))
    else {
      const goods = outsideGoods(roll)
      const number = digits(`${user.uid} ${ago}`, 18)
      const story: Story = []
      if (roll.chance(0.05)) story.push([5, (office, order) => move(office, order, 'fail', 'platform')])
      if (roll.chance(0.05))
        story.push([9 * hoursInDay, (office, order) => move(office, order, 'takeBack', 'platform')])
      timeline.planOrder(ago, () => bookOrder(office, user, goods, number), story)
    }
  }
  if (user.mobile && joined >= hoursInDay)
    for (const [ago, letter, story] of latest) if (ago < joined) inShop(ago, letter, story)
}

/** Plans a payment at the merchant's counter every 40 days. */
function planCounter(timeline: Timeline, user: User, joined: number, merchant: User, roll: Dice) {
  const { office } = timeline
  for (let ago = roll.next() * 40 * hoursInDay; ago < joined; ago += 40 * hoursInDay)
    timeline.plan(ago, () => {
      if (!wasThere(user, office.seconds())) return
      const order = payAtCounter(office, user, merchant, { price: roll.between(9, 60) * 100 })
      if (order) payOrder(office, order)
    })
}

/** Plans what members do and fans don't: tasks every third day, a withdrawal each month, and taking coupons of the mall. */
function planMember(timeline: Timeline, user: User, joined: number) {
  const { office } = timeline
  const hours = dice(`tasks of ${user.uid}`)
  const task = { purse: 'points', amount: 20 + 20 * user.grade, name: '每日任务' } as const
  for (let ago = joined; ago > 0; ago -= 3 * hoursInDay)
    timeline.plan(ago - 12 * hours.next(), () => book(office, user, task))
  const most = () => Math.floor(balance(office, user) / 20_000) * 10_000
  for (let ago = joined; ago > 0 && user.alipay; ago -= 30 * hoursInDay)
    timeline.plan(ago, () => withdraw(office, user, 'money', most()))
  timeline.plan(2, () => {
    for (const coupon of couponsFor(office, openingGoods.Z[0].store, [])) takeCoupon(office, user, coupon)
  })
}

/** Plays the past in an office whose members have done nothing yet. */
function play(office: Office, known: TimedAction[]) {
  const timeline = new Timeline(office)
  const merchant = allUsers(office).find((user) => user.merchant)
  const shelves = shelvesOf(office, merchant?.merchant)

  if (merchant) planCustomers(timeline, merchant, shelves)
  for (const { time, act } of known) timeline.plan(timeline.since(time), () => act(office))
  for (const user of allUsers(office)) {
    if (user.uid === officialUid) continue
    const roll = dice(`past ${user.uid}`)
    const joined = Math.min(Math.floor(timeline.since(user.joined) / hoursInDay) * hoursInDay, longestAgo)
    if (merchant && merchant !== user) planCounter(timeline, user, joined, merchant, roll)
    else roll.next()
    planPurchases(timeline, user, joined, shelves, roll)
    if (user.mobile && joined >= hoursInDay) planMember(timeline, user, joined)
  }
  timeline.play()
}

declarePast((office) => {
  const before = new Office()
  before.data = { users: allUsers(office), trade: emptyTrade() }
  play(before, [...campaignActions(office), ...rebateActions(office), ...liveActions(office)])
  const books = before.data.trade as Trade
  // Without the payment, a refunded order can't be refunded again.
  const orders = books.orders.map((one) => (one.state === 'refunded' ? frozen({ ...one, payment: undefined }) : one))
  return { ...books, orders }
})
