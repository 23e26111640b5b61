import type { User } from '../accounts/users.ts'
import { hour } from '../core/calendar.ts'
import { periods } from '../core/periods.ts'
import type { Picture } from '../goods/catalogue.ts'
import { slice, type Office } from '../office.ts'
import { book } from '../trade/books.ts'
import { nextId, type Parcel, type Receiver } from '../trade/state.ts'
import { findPointsGoods, type PointsGoods } from './points-goods.ts'

/** Goods that a user has got for points. */
export interface Exchange {
  id: number
  number: string
  uid: number
  goodsId: string
  title: string
  picture: Picture
  count: number
  /** Points for all pieces. */
  score: number
  receiver: Receiver
  /** When the user exchanged the points, in seconds. */
  time: number
  /** When the operator refused and the user got the points back, in seconds. */
  returned?: number
}

export const exchanges = slice('exchanges', () => ({ all: [] as Exchange[] }))

/** The states that an exchange goes through by itself. `after` is how many seconds after the exchange each begins. */
const stages = [
  { status: 'asked', after: 0 },
  { status: 'approved', after: hour / 2 },
  { status: 'sent', after: 3 * hour },
  { status: 'received', after: 5 * 24 * hour },
] as const

const [, , { after: untilSent }] = stages

export type ExchangeStatus = (typeof stages)[number]['status'] | 'returned'

export function statusOf(office: Office, { time, returned }: Exchange): ExchangeStatus {
  if (returned) return 'returned'
  const age = office.seconds() - time
  return stages.findLast(({ after }) => age >= after)?.status ?? 'asked'
}

/** The parcel. `undefined` until it is sent. */
export const parcelOf = (office: Office, { number, time }: Exchange): Parcel | undefined =>
  office.seconds() < time + untilSent
    ? undefined
    : { courier: '中通快递', number: `ZT${number.slice(-12)}`, sent: time + untilSent }

/** A user's exchanges, the newest first. */
export const exchangesOf = (office: Office, { uid }: Pick<User, 'uid'>) =>
  exchanges(office)
    .all.filter((exchange) => exchange.uid === uid)
    .reverse()

/** How many pieces are left. Pieces of refused exchanges are available again. */
export const stockOf = (office: Office, { id, count, gone }: PointsGoods) =>
  exchanges(office)
    .all.filter(({ goodsId, returned }) => goodsId === id && !returned)
    .reduce((left, taken) => left - taken.count, count - gone)

/** When goods are offered, in seconds: during this month, or today from the hour `from` on. */
export function timeFor(office: Office, { from }: PointsGoods): { start: number; end: number } {
  const { today, month } = periods(office)
  return from === undefined
    ? { start: month.from, end: month.to - 1 }
    : { start: today.from + from * hour, end: today.to - 1 }
}

interface ExchangeRequest {
  goodsId: string | undefined
  count: number
  receiver: Receiver
}

/** Gives a user goods for points. If that isn't possible, it changes nothing and returns the text of the refusal. */
export function exchange(office: Office, { uid }: User, wish: ExchangeRequest): Exchange | string {
  const { goodsId, count, receiver } = wish
  const { all } = exchanges(office)

  const goods = findPointsGoods(goodsId)
  if (!goods || !Number.isSafeInteger(count) || count < 1) return '商品不存在'
  if (count > stockOf(office, goods)) return '商品库存不足'
  const now = office.seconds()
  if (now < timeFor(office, goods).start) return '商品兑换时间未开始'

  const id = nextId(all)
  const score = goods.score * count
  if (!book(office, { uid }, { purse: 'points', amount: -score, name: '兑换', about: { exchange: id } }))
    return '您的积分不足'
  const made: Exchange = {
    id,
    number: `J${now}${String(id).padStart(6, '0')}`,
    uid,
    count,
    score,
    receiver,
    time: now,
    goodsId: goods.id,
    title: goods.title,
    picture: goods.pictures[0],
  }
  all.push(made)
  return made
}

/** The operator refuses an exchange and gives the points back. Returns a text if it is too late for that. */
export function refuseExchange(office: Office, exchange: Exchange): string | undefined {
  if (!['asked', 'approved'].includes(statusOf(office, exchange))) return '该订单已发放'
  const { id, uid, score } = exchange
  exchange.returned = office.seconds()
  book(office, { uid }, { purse: 'points', amount: score, name: '积分退还', about: { exchange: id } })
}
