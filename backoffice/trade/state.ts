import type { Picture } from '../goods/catalogue.ts'
import type { Letter } from '../goods/platforms.ts'
import type { ShopLetter } from '../wares/goods.ts'
import { fromAbove } from '../from-above.ts'
import { frozen, slice, type Office } from '../office.ts'

/** What is paid at a shop's counter (D), a membership (U), services of the operator (N), money for the balance (T). */
export type ServiceSource = 'D' | 'U' | 'N' | 'T'

/** Where something was bought: on an outside platform, in a rebate shop (R), in the mall (Z), in a local shop (O). */
export type Source = Letter | 'R' | ShopLetter | ServiceSource

/**
 * Where an order stands. An open one waits for its payment; a void one was never paid, or was called off by its
 * platform; a done one can't be returned any more, and everybody has got their part of the money.
 */
export type State = 'open' | 'paid' | 'shipped' | 'received' | 'done' | 'void' | 'refunded'

/** What an order costs and what has been taken off, in cents. The rest is paid from outside. */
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

/** What an order brings somebody once it is done. */
export interface Income {
  uid: number
  /** From the own order; from the team's; from members of the same grade; as a partner; by a live room; by a small shop. */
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
  /** What a buyer says who sends something back. */
  note?: string
  /** Seconds. */
  sent: number
}

/** What a buyer shows in a local shop. */
interface Voucher {
  code: string
  /** Seconds. */
  until: number
  /** Whether the buyer comes to the shop; otherwise the shop delivers. */
  pickUp: boolean
  /** How many pieces have been handed over. */
  used: number
}

/** The live room or video from which something was bought. */
export interface Live {
  anchor: string
  record: string
  video: string
}

/** One sort of goods in one order. */
export interface Order {
  id: number
  /** All that was ordered at once has one number; `part` is this order's own. */
  number: string
  part: string
  /** The mark of the call that placed it. A phone that got no answer calls again with the same one. */
  mark?: string
  source: Source
  uid: number
  state: State
  /** When each state began, in seconds. */
  since: Partial<Record<State, number>>
  /** When the clock moves it on, unless somebody does so before. */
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
   * What the operator adds to a purchase of a campaign, in cents: a gift has made it cheaper, a refund goes to the buyer's
   * balance once nothing can be returned any more.
   */
  subsidy?: { kind: 'gift' | 'refund'; amount: number }

  /** What is delivered once it is paid, where there are no goods. */
  service?: { name: string; data: unknown }
  /** What was delivered still changes, so the order does, too. */
  goesOn?: boolean
  /** The shop, and what it pays the operator for the buyer. */
  store?: string
  fee?: number
  receiver?: Receiver
  note?: string
  /** The buyer's coupon that was used, and what it was good for. */
  holding?: number
  couponType?: Coupon['type']
  parcel?: Parcel
  voucher?: Voucher
  live?: Live
  /** The buyer has asked for more time to confirm the receipt. */
  isExtended?: boolean
}

/** What a buyer wants of the shop: the money back, with or without sending the goods back, or other goods for them. */
export type CaseKind = 'refund' | 'return' | 'exchange'

/**
 * The steps of a case: asked, agreed, goods on their way back, goods back, other goods on their way, and one of its
 * ends.
 */
export type CaseState = 'asked' | 'agreed' | 'sent' | 'returned' | 'resent' | 'done' | 'refused' | 'withdrawn'

/** What somebody did in a case, as the other side reads it. */
export interface CaseStep {
  by: 'buyer' | 'merchant' | 'service'
  title: string
  /** Pairs of a name and a text. */
  facts: [string, string][]
  pictures: string[]
  /** Seconds. */
  time: number
}

/** A buyer's complaint about an order. */
export interface Case {
  id: number
  order: number
  kind: CaseKind
  state: CaseState
  reason: string
  pictures: string[]
  /** The choice that the buyer wants instead, and where to. */
  wanted?: string
  receiver?: Receiver
  /** Where the goods go back to. */
  returnTo?: Receiver
  parcel?: Parcel
  replacement?: Parcel
  /** How often the buyer has called customer service into the case, and whether it is still at it. */
  calls: number
  isJudged?: boolean
  /** What the merchant told customer service. */
  answer?: string
  steps: CaseStep[]
  /** When the clock moves it on, unless somebody does so before. */
  due?: number
  /** Seconds. */
  time: number
}

/**
 * Money in cents and points of users; money of merchants, which they withdraw apart; money that is paid in for text
 * messages to fans; money that is parked in coins.
 */
export type Purse = 'money' | 'points' | 'shop' | 'texts' | 'coins'

/** One change of a purse. */
export interface Bill {
  id: number
  uid: number
  purse: Purse
  /** Below 0 when something was paid. */
  amount: number
  /** What was left afterwards. */
  left: number
  /** What the user reads, such as "提现". */
  name: string
  /** What the change belongs to: `{ order: 12 }`. */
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
  /** Seconds: when it was asked for, and when it was paid or refused. */
  time: number
  decided?: number
  due?: number
}

/** A coupon that somebody has taken, as it was then. */
export interface Holding {
  id: number
  uid: number
  coupon: Coupon
  /** Seconds. */
  time: number
  /** The order on which it was spent. */
  order?: number
}

/** Money is in cents, times are seconds. */
export interface Coupon {
  id: string
  letter: ShopLetter
  /** What it is good for: one sort of goods, a store, or all that its issuer, the operator, sells. */
  type: 1 | 2 | 3
  goodsId: string
  storeId: string
  name: string
  /** Spend so much and get so much off. */
  from: number
  off: number
  /** How many there are, and how many one member may take. */
  count: number
  each: number
  start: number
  end: number
}

/** The id for the next record of a list. */
export const nextId = (records: { id: number }[]) => (records.at(-1)?.id ?? 0) + 1

/** Orders and everything that they move. */
export const emptyTrade = () => ({
  orders: [] as Order[],
  /** Of which of them the buyers have said how it was. */
  reviewed: [] as { order: number }[],
  cases: [] as Case[],
  bills: [] as Bill[],
  withdrawals: [] as Withdrawal[],
  holdings: [] as Holding[],
})

export type Trade = ReturnType<typeof emptyTrade>

/** Whether nothing can happen to an order any more. */
const isOver = ({ state, goesOn }: Order) => !goesOn && (state === 'done' || state === 'void' || state === 'refunded')

/** An order that is over stays as it is: what still happens around it is kept elsewhere. */
export const closeOrder = (order: Order) => void (isOver(order) && frozen(order))

export const closeCase = (one: Case) => void ((one.state === 'done' || one.state === 'withdrawn') && frozen(one))

export const closeWithdrawal = (one: Withdrawal) => void (one.state !== 'asked' && frozen(one))

/** What the members did before the first day of an office. */
export const [past, playedBefore] = fromAbove((_office: Office): Trade => emptyTrade())

/** All of it changes together and is kept together, so that the books always tell the same as the orders. */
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
