import { allUsers, isFan, officialUid, userByUid, type User } from '../accounts/users.ts'
import { goodsOn } from '../goods/catalogue.ts'
import type { Platform } from '../goods/platforms.ts'
import { dice, digits, type Dice } from '../core/random.ts'
import { couponsFor } from '../wares/coupon-book.ts'
import { takeCoupon } from '../trade/holdings.ts'
import { openingGoods } from '../wares/shelves.ts'
import { type MallGoods, type ShopLetter } from '../wares/goods.ts'
import { cities } from '../wares/cities.ts'
import { liveDeeds } from '../live/past.ts'
import { mayResell, resaleOf } from '../mall/small-shops.ts'
import { campaignDeeds } from '../marketing/past.ts'
import { Office, settled } from '../office.ts'
import { rebateDeeds } from '../rebate/past.ts'
import { bookOrder } from '../trade/affiliate.ts'
import { balance, book } from '../trade/books.ts'
import { passTime } from '../trade/clock.ts'
import { payAtCounter } from '../trade/counter.ts'
import { purchasesAt, type Purchase } from './customers.ts'
import './former-payments.ts'
import { receiverOf } from '../trade/homes.ts'
import { move } from '../trade/moves.ts'
import { place, type Wish } from '../trade/place.ts'
import { emptyTrade, playedBefore, type Order, type Trade } from '../trade/state.ts'
import { complaint, ordered, paid, received, shipped, stories, used, type Deed, type Story } from '../trade/stories.ts'
import { withdraw } from '../trade/withdrawals.ts'

/*
 * What the members did in the months before an office opened. It is played by the same functions as everything that
 * comes after, so that books, coupons and figures agree from the first day on; and always in the same way.
 */

const day = 24
const since = 150 * day

/** Where the latest orders of members stand, so that there is one of each sort to look at: how many hours ago. */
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

/** What people buy without thinking long. */
export const isAffordable = ({ price, grants }: MallGoods) => price < 30_000 && !grants

/** In local shops people buy where they live. */
export function cityOf(office: Office, user: User): string {
  const { address } = receiverOf(office, user)
  return (cities.find(({ name }) => address.includes(name)) ?? cities[0]).name
}

/** Taobao's goods are bought most. */
const platforms: Platform[] = ['tb', 'tb', 'tb', 'tb', 'tb', 'jd', 'jd', 'pdd', 'pdd', 'vip', 'mgj', 'suning']

/** What somebody buys outside: mostly what sells well. */
export function outsideGoods(roll: Dice) {
  const offered = goodsOn(roll.pick(platforms))
  return offered[roll.skewed(1, Math.min(offered.length, 300)) - 1]
}

/** Before the first day each member who may have a small shop had everything in it. */
const resaleBefore: typeof resaleOf = (office, uid) => {
  const seller = userByUid(office, Number(uid))
  return seller?.mobile && mayResell(office, seller) ? { seller, markup: 10 } : undefined
}

/** Buys in the mall or in a local shop. Some fans go through the small shop of whoever invited them, if it has the goods. */
export function buy(
  office: Office,
  user: User,
  goods: MallGoods,
  roll: Dice,
  more: Partial<Wish> = {},
  resale = resaleBefore,
): Order | undefined {
  const inStock = goods.variants.filter(({ stock }) => stock)
  const attr = inStock.length ? roll.pick(inStock).attr : []
  const inviter = roll.chance(0.3) && isFan(user) ? user.inviter : undefined
  const wish = { goods, attr, count: roll.chance(0.2) ? 2 : 1, resale: resale(office, inviter, goods), ...more }
  const orders = place(office, user, [wish], {
    receiver: receiverOf(office, user),
    balance: roll.chance(0.3) && balance(office, user) > goods.price,
  })
  return typeof orders === 'string' ? undefined : orders[0]
}

/** Plays the past in an office whose members have done nothing yet. */
function play(office: Office, known: Deed[]) {
  const now = office.now()
  const happenings: { ago: number; act: () => void }[] = []
  /** Plans something for so many hours ago. What lies ahead hasn't happened. */
  const plan = (ago: number, act: () => void) => ago > 0 && happenings.push({ ago, act })

  const merchant = allUsers(office).find((user) => user.merchant)
  const { mallStoreId, o2oStoreId } = merchant?.merchant ?? {}
  const isMerchants = (store: string) => store === mallStoreId || store === o2oStoreId
  const shelfWhere = (letter: ShopLetter, isAt: typeof isMerchants) =>
    openingGoods[letter].filter((goods) => isAffordable(goods) && isAt(goods.store.id))
  const shelvesWhere = (isAt: typeof isMerchants) => ({ Z: shelfWhere('Z', isAt), O: shelfWhere('O', isAt) })
  const [shelves, own] = [shelvesWhere((store) => !isMerchants(store)), shelvesWhere(isMerchants)]

  const nearby: Partial<Record<string, MallGoods[]>> = {}
  /** What somebody may have bought: in a local shop only where they live. */
  function offeredTo(user: User, letter: ShopLetter) {
    if (letter === 'Z') return shelves.Z
    const city = cityOf(office, user)
    return (nearby[city] ??= shelves.O.filter(({ store }) => store.city === city))
  }

  function tell({ ago, letter, story, ...more }: Purchase, user: User, roll: Dice, goods = offeredTo(user, letter)) {
    let order: Order | undefined
    plan(ago, () => (order = buy(office, user, roll.pick(goods), roll, more)))
    for (const [after, then] of story) plan(ago - after, () => order && then(office, order))
  }

  if (merchant) {
    const roll = dice(`customers ${merchant.uid}`)
    const customers = allUsers(office).filter(({ mobile, uid }) => !mobile && uid !== officialUid)
    for (const purchase of purchasesAt(office, roll)) {
      const known = customers.filter(({ joined }) => joined < now / 1000 - purchase.ago * 3600)
      const goods = own[purchase.letter]
      if (known.length && goods.length) tell(purchase, roll.pick(known), roll, goods)
    }
  }
  for (const { time, act } of known) plan((now / 1000 - time) / 3600, () => act(office))
  for (const user of allUsers(office)) {
    if (user.uid === officialUid) continue
    const roll = dice(`past ${user.uid}`)
    const joined = Math.min(Math.floor((now / 1000 - user.joined) / 3600 / day) * day, since)
    const isMember = Boolean(user.mobile)
    const habit = (isMember ? habits[user.grade] : fanHabit) * day

    for (let ago = roll.next() * 40 * day; ago < joined && merchant && merchant !== user; ago += 40 * day)
      plan(ago, () => {
        const order = payAtCounter(office, user, merchant, { price: roll.between(9, 60) * 100 })
        if (order) paid(office, order)
      })
    for (let ago = joined - roll.next() * habit; ago > 2; ago -= habit * (0.3 + 1.4 * roll.next())) {
      const letter = roll.pick([...'ZO-------']) as ShopLetter | '-'
      if (letter !== '-') tell({ ago, letter, story: roll.pick(stories[letter]) }, user, roll)
      else {
        const goods = outsideGoods(roll)
        const number = digits(`${user.uid} ${ago}`, 18)
        let order: Order | undefined
        plan(ago, () => (order = bookOrder(office, user, goods, number)))
        if (roll.chance(0.05)) plan(ago - 5, () => order && move(office, order, 'fail', 'platform'))
        if (roll.chance(0.05)) plan(ago - 9 * day, () => order && move(office, order, 'takeBack', 'platform'))
      }
    }
    if (!isMember || joined < day) continue
    for (const [ago, letter, story] of latest) if (ago < joined) tell({ ago, letter, story }, user, roll)
    const hours = dice(`tasks of ${user.uid}`)
    for (let ago = joined; ago > 0; ago -= 3 * day)
      plan(
        ago - 12 * hours.next(),
        () => void book(office, user, { purse: 'points', amount: 20 + 20 * user.grade, name: '每日任务' }),
      )
    // Who has an Alipay account takes out most of what has come in, once a month.
    for (let ago = joined; ago > 0 && user.alipay; ago -= 30 * day)
      plan(ago, () => void withdraw(office, user, 'money', Math.floor(balance(office, user) / 20_000) * 10_000))
    plan(2, () => {
      for (const coupon of couponsFor(office, openingGoods.Z[0].store, [])) takeCoupon(office, user, coupon)
    })
  }

  for (const { ago, act } of happenings.sort((one, other) => other.ago - one.ago))
    office.at(now - ago * 3_600_000, () => {
      passTime(office)
      act()
    })
  // Whoever opens the books reads the same as whoever comes next.
  passTime(office)
}

playedBefore((office) => {
  const before = new Office()
  before.data = { users: allUsers(office), trade: emptyTrade() }
  play(before, [...campaignDeeds(office), ...rebateDeeds(office), ...liveDeeds(office)])
  const books = before.data.trade as Trade
  // What has gone back can't be given back again.
  const orders = books.orders.map((one) => (one.state === 'refunded' ? settled({ ...one, payment: undefined }) : one))
  return { ...books, orders }
})
