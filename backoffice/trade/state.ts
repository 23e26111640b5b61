import type { Picture } from '../goods/catalogue.ts'
import type { Letter } from '../goods/platforms.ts'
import type { ShopLetter } from '../wares/goods.ts'
import { fromAbove } from '../from-above.ts'
import { frozen, slice, type Office } from '../office.ts'

/**
 * Sources of orders without goods: a bill at a shop's counter (D), a membership (U), a service of the operator (N), money or
 * messages paid in (T).
 */
export type ServiceSource = 'D' | 'U' | 'N' | 'T'

/** The place of a purchase: an outside platform, a rebate shop (R), the mall (Z), a local shop (O). */
export type Source = Letter | 'R' | ShopLetter | ServiceSource

/**
 * The state of an order.
 * - `open`: not paid yet
 * - `void`: never paid, or cancelled by its platform
 * - `done`: it can't be returned any more, and all incomes have been paid out
 */
export type State = 'open' | 'paid' | 'shipped' | 'received' | 'done' | 'void' | 'refunded'

/** The cost of an order and its deductions, in cents. The rest is paid from outside. */
export interface Sum {
  /** One piece. */
  price: number
  /** All pieces. */
  goods: number
  postage: number
  coupon: number
  balance: number
  /** A point is worth a cent. */
  points: number
}

/** A member's income from an order. It is paid out once the order is done. */
export interface Income {
  uid: number
  /**
   * `own` order, `team` (an order of a fan), `peer` (somebody below has the same grade), `equity` (the
   * partner's part), `live` room, small `shop`.
   */
  kind: 'own' | 'team' | 'peer' | 'equity' | 'live' | 'shop'
  amount: number
}

export type Means = 'balance' | 'wechat' | 'alipay'

export interface Receiver {
  name: string
  mobile: string
  /** The whole address as one text. */
  address: string
}

export interface Parcel {
  courier: string
  number: string
  /** The buyer's note about a parcel that goes back to the shop. */
  note?: string
  /** Seconds. */
  sent: number
}

/** The code that a buyer shows in a local shop. */
interface Voucher {
  code: string
  /** Seconds. */
  until: number
  /** `true`: the buyer comes to the shop. `false`: the shop delivers. */
  pickUp: boolean
  /** How many pieces have been handed over. */
  used: number
}

/** The live room or video from which something was bought. */
export interface LiveSource {
  anchor: string
  record: string
  video: string
}

/** One sort of goods in one order, or one service. */
export interface Order {
  id: number
  /** Orders that were placed together have the same number. */
  number: string
  /** The number of this order alone. */
  part: string
  /** The app's mark of the call that placed the order. After a lost answer the app calls again with the same mark. */
  mark?: string
  source: Source
  uid: number
  state: State
  /** When each state began, in seconds. */
  since: Partial<Record<State, number>>
  /** When the clock moves the order on, in seconds, if nobody has moved it before. */
  due?: number

  goodsId: string
  title: string
  picture: Picture
  /** The choice as people read it: "颜色:白色;尺码:M;". */
  choice: string
  count: number
  sum: Sum
  incomes: Income[]
  means?: Means
  /** The provider's number of the payment. */
  payment?: string

  /**
   * The operator's part in a campaign, in cents. A `gift` has lowered the price. A `refund` goes to the buyer's balance once
   * the order is done.
   */
  subsidy?: { kind: 'gift' | 'refund'; amount: number }

  /** Points for the user who has shared the goods with the buyer. They are credited once the order is done. */
  sharePoints?: number

  /** The service that is delivered if there are no goods, with its data. */
  service?: { name: string; data: unknown }
  /** The data of the service still changes after the order is done. */
  goesOn?: boolean
  /** The id of the shop. */
  store?: string
  /** What the shop pays to the operator, in cents. */
  fee?: number
  receiver?: Receiver
  note?: string
  /** The id of the coupon that was used. */
  holding?: number
  couponType?: CouponType
  parcel?: Parcel
  voucher?: Voucher
  live?: LiveSource
  /** The buyer has asked for more time to confirm the receipt. That is possible once. */
  isExtended?: boolean
}

/** The buyer's request: the money (`refund`), the money for goods that go back (`return`), or other goods (`exchange`). */
export type CaseKind = 'refund' | 'return' | 'exchange'

/**
 * The state of a case.
 * - `sent`, `returned`: the goods are on their way back, or back at the shop
 * - `resent`: the other goods are on their way to the buyer
 * - `done`, `refused`, `withdrawn`: its ends
 */
export type CaseState = 'asked' | 'agreed' | 'sent' | 'returned' | 'resent' | 'done' | 'refused' | 'withdrawn'

/** One entry in the history of a case. Buyer and merchant both read it. */
export interface CaseStep {
  by: 'buyer' | 'merchant' | 'service'
  title: string
  /** Pairs of a name and a text. */
  facts: [string, string][]
  pictures: string[]
  /** Seconds. */
  time: number
}

/** An after-sale case: what a buyer asks for after paying an order. */
export interface Case {
  id: number
  order: number
  kind: CaseKind
  state: CaseState
  reason: string
  pictures: string[]
  /** For an exchange: the choice that the buyer wants instead. */
  wanted?: string
  /** For an exchange: where the new goods go. */
  receiver?: Receiver
  /** Where the buyer sends the goods. */
  returnTo?: Receiver
  parcel?: Parcel
  replacement?: Parcel
  /** How often the buyer has called customer service. */
  calls: number
  /** Whether customer service has decided. */
  isJudged?: boolean
  /** The merchant's answer to customer service. */
  answer?: string
  steps: CaseStep[]
  /** When the clock moves the case on, in seconds, if nobody has moved it before. */
  due?: number
  /** Seconds. */
  time: number
}

/**
 * - `money`: the balance, in cents
 * - `points`
 * - `shop`: what a merchant has earned; it is withdrawn separately
 * - `texts`: paid in for text messages to fans
 * - `coins`: money that is parked in coins
 */
export type Purse = 'money' | 'points' | 'shop' | 'texts' | 'coins'

/** One change of a purse. The latest one tells what is in it. */
export interface Bill {
  id: number
  uid: number
  purse: Purse
  /** Negative if something was taken out. */
  amount: number
  /** The amount in the purse afterwards. */
  left: number
  /** The text for the user, such as "提现". */
  name: string
  /** The record to which the change belongs, such as `{ order: 12 }`. */
  about: Record<string, string | number>
  /** Seconds. */
  time: number
}

/** Money on its way to its owner's Alipay account. */
export interface Withdrawal {
  id: number
  uid: number
  purse: Purse
  amount: number
  state: 'asked' | 'paid' | 'refused'
  number: string
  note: string
  /** When the owner asked for the money, in seconds. */
  time: number
  /** When it was paid or refused, in seconds. */
  decided?: number
  due?: number
}

/** A coupon that a member has taken. Later changes of the offer don't change it. */
export interface Holding {
  id: number
  uid: number
  coupon: Coupon
  /** Seconds. */
  time: number
  /** The order on which it was spent. */
  order?: number
}

/**
 * Where a coupon can be used: 1 for one sort of goods, 2 in one store, 3 for everything that the operator sells. The app has
 * the names of the types in `src/core/coupons.ts`.
 */
export type CouponType = 1 | 2 | 3

/** A coupon as a shop or the operator offers it. Money is in cents, times are seconds. */
export interface Coupon {
  id: string
  letter: ShopLetter
  type: CouponType
  goodsId: string
  storeId: string
  name: string
  /** The coupon takes `off` from a purchase of at least `from`. */
  from: number
  off: number
  /** How many coupons there are. */
  count: number
  /** How many of them one member may take. */
  each: number
  start: number
  end: number
}

/** The id for the next record of a list. */
export const nextId = (records: { id: number }[]) => (records.at(-1)?.id ?? 0) + 1

/** Orders and everything that they move. */
export const emptyTrade = () => ({
  orders: [] as Order[],
  /** The orders that their buyers have reviewed. */
  reviewed: [] as { order: number }[],
  cases: [] as Case[],
  bills: [] as Bill[],
  withdrawals: [] as Withdrawal[],
  holdings: [] as Holding[],
})

export type Trade = ReturnType<typeof emptyTrade>

/** Whether an order can't change any more. */
const isOver = ({ state, goesOn }: Order) => !goesOn && (state === 'done' || state === 'void' || state === 'refunded')

/** Marks an order that is over as unchangeable. Later additions, such as a review, are stored elsewhere. */
export const closeOrder = (order: Order) => void (isOver(order) && frozen(order))

export const closeCase = (claim: Case) =>
  void ((claim.state === 'done' || claim.state === 'withdrawn') && frozen(claim))

export const closeWithdrawal = (withdrawal: Withdrawal) => void (withdrawal.state !== 'asked' && frozen(withdrawal))

/** The orders and bills from before the first day of an office. The folder `past` declares them. */
export const [past, declarePast] = fromAbove((_office: Office): Trade => emptyTrade())

/** Orders, bills and the rest are one slice, so that they are always saved together. */
export const trade = slice('trade', past, {
  empty: emptyTrade,
  upgrade(books) {
    books.bills.forEach(frozen)
    books.reviewed.forEach(frozen)
    books.orders.forEach(closeOrder)
    books.cases.forEach(closeCase)
    books.withdrawals.forEach(closeWithdrawal)
  },
})
