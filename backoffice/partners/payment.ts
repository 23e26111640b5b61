import { randomBytes } from 'node:crypto'
import manifest from '../../config/manifest.json' with { type: 'json' }
import { fromAbove } from '../from-above.ts'
import { slice, type Office } from '../office.ts'
import { signature } from './keys.ts'

/** What to do after the payment: the name of a function declared with `onPaid`, and its data. */
interface Booking {
  name: string
  data: unknown
}

export interface Payment {
  amountInCents: number
  title: string
  booking: Booking
  state: 'open' | 'paid'
  /** Refunded cents. */
  refunded?: number
  /** Milliseconds. */
  time: number
}

/** An order for WeChat Pay. */
export interface WxPayParams {
  orderId: string
  mchId: string
  nonceStr: string
  timeStamp: string
  package: string
  sign: string
}

const validFor = 2 * 60 * 60_000

/** How long an unpaid payment is stored after it has expired, so that the cashier can say so. */
const knownFor = 24 * 60 * 60_000

type Payments = Record<string, Payment>

/** The payments from before the first day, by id. They can still be refunded. `past` makes them. */
export const [formerPayments, readFormerPayments] = fromAbove((_office: Office): Payments => ({}))

const payments = slice('payments', formerPayments)

const bookings = new Map<string, (office: Office, data: never, id: string) => void>()

/**
 * Declares what happens after a payment. The data must be plain, because it is stored until then. `id` is the payment's id,
 * which refunds need.
 *
 *     const cardBought = onPaid('card', (office, { uid }: { uid: number }) => { … })
 *     issuePayment(office, { amountInCents: 9900, title: '特权卡', booking: cardBought({ uid }) })
 */
export function onPaid<T>(name: string, book: (office: Office, data: T, id: string) => void): (data: T) => Booking {
  if (bookings.has(name)) throw new Error(`Two bookings are called ${name}`)
  bookings.set(name, book)
  return (data) => ({ name, data })
}

/** The fields as a query, sorted by name. Both providers sign this text. */
const pairs = (fields: Record<string, string>) =>
  Object.entries(fields)
    .sort(([one], [other]) => (one < other ? -1 : 1))
    .map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
    .join('&')

/** The open payment for the same booking, so that asking twice makes only one. Removes old unpaid ones. */
function openFor(office: Office, booking: Booking): string | undefined {
  const all = payments(office)
  const wanted = JSON.stringify(booking)
  for (const [id, payment] of Object.entries(all)) {
    if (payment.state !== 'open') continue
    if (payment.time + knownFor < office.now()) delete all[id]
    else if (JSON.stringify(payment.booking) === wanted) return id
  }
}

/** Prepares a payment at both providers. The endpoint replies with the order text of the one that the user has chosen. */
export function issuePayment(office: Office, order: Pick<Payment, 'amountInCents' | 'title' | 'booking'>) {
  if (!Number.isSafeInteger(order.amountInCents) || order.amountInCents <= 0)
    throw new Error(`Nobody can pay ${order.amountInCents} cents`)
  const id = openFor(office, order.booking) ?? `${office.now()}${randomBytes(6).toString('hex')}`
  payments(office)[id] = { ...order, state: 'open', time: office.now() }

  const text = pairs({
    app_id: manifest.appId,
    out_trade_no: id,
    subject: order.title,
    total_amount: (order.amountInCents / 100).toFixed(2),
  })
  const params = {
    orderId: id,
    mchId: '1600000001',
    nonceStr: randomBytes(8).toString('hex'),
    timeStamp: String(office.seconds()),
    package: 'Sign=WXPay',
  }
  const wechat: WxPayParams = { ...params, sign: signature(office, pairs(params)) }
  return { id, alipay: `${text}&sign=${signature(office, text)}`, wechat }
}

/** The id of the payment in an order text. `undefined` if the signature is wrong. */
function orderId(office: Office, order: string): string | undefined {
  if (!order.startsWith('{')) {
    const [text, sign] = order.split('&sign=')
    return sign === signature(office, text) ? (new URLSearchParams(text).get('out_trade_no') ?? undefined) : undefined
  }
  try {
    const { sign, orderId, mchId, nonceStr, timeStamp, package: prepared } = JSON.parse(order) as WxPayParams
    const signed = pairs({ orderId, mchId, nonceStr, timeStamp, package: prepared })
    return sign === signature(office, signed) ? orderId : undefined
  } catch {
    return
  }
}

/**
 * The payment for an order text, for the cashier. `undefined` if the signature of the text is wrong, or if the payment isn't
 * stored any more.
 */
export function paymentOf(office: Office, order: string) {
  const id = orderId(office, order) ?? ''
  const payment = payments(office)[id]
  if (!payment) return
  const isOver = payment.state === 'open' && payment.time + validFor < office.now()
  return { id, payment, payee: manifest.name, state: isOver ? ('expired' as const) : payment.state }
}

/** Whether the operator has the money, or a part of it. `book` refunds a payment at once if the goods are gone. */
export const isKept = ({ state, amountInCents, refunded = 0 }: Payment) => state === 'paid' && refunded < amountInCents

/** Pays an order and books it. Returns false if that isn't possible any more. */
export function pay(office: Office, order: string): boolean {
  const found = paymentOf(office, order)
  if (found?.state !== 'open') return false
  const { id, payment } = found
  const book = bookings.get(payment.booking.name)
  if (!book) throw new Error(`Nobody books ${payment.booking.name}`)
  // First the payment, then the booking, which may refund it.
  payment.state = 'paid'
  book(office, payment.booking.data as never, id)
  return isKept(payment)
}

/** Refunds a payment or a part of it, but never more than was paid. */
export function refundPayment(office: Office, id: string, cents: number) {
  const payment = payments(office)[id]
  const refunded = (payment?.refunded ?? 0) + cents
  if (payment?.state !== 'paid' || refunded > payment.amountInCents)
    throw new Error(`${id} can't pay back ${cents} cents`)
  payment.refunded = refunded
}

/** All payments minus all refunds, in cents. */
export const received = (office: Office) =>
  Object.values(payments(office)).reduce(
    (sum, { state, amountInCents, refunded = 0 }) => sum + (state === 'paid' ? amountInCents - refunded : 0),
    0,
  )
