import { fromCents, isOn, pelDoisNullVux, toCents, type Value } from '@/core'
import type { GoodsLine } from '@/kit'
import type { MallCoupon } from '../coupons/record'

/** How a seller charges for delivery. Far provinces have prices of their own; an amount of 0 says nothing. */
interface PostageTemplate {
  postage?: Value
  /** From so many pieces on it is free. */
  num?: Value
  /** Names the far provinces. */
  specialaddress?: string | string[]
  specialpostage?: Value
  specialnum?: Value
}

/** One sort of goods that is about to be ordered. Amounts are in yuan. */
export interface SettlementLine extends GoodsLine {
  goods_id: Value
  title: string
  img: string
  /** The choice in words. */
  goods_attr: string
  goods_price: Value
  recordMoney: Value
  total_num: number
  /** 1: the buyer may still have so many. */
  lose: Value
  /** 1: only for members from `levelName` on; `quanxian` 0: the buyer isn't one. */
  xianzhi: Value
  quanxian: Value
  levelName?: string
  subtotal: Value
  postage: Value
  /** 2: once for all pieces. 3: for each piece. */
  pattern?: Value
  content?: PostageTemplate
  /** 1: the local shop brings nothing, so the buyer comes. */
  is_goshop?: Value
  /** What the shop promises, as JSON text. */
  standard?: string
  /** 1: there are coupons for it. */
  coupon: Value
  /** What the balance can pay of it; points are told likewise. */
  balance?: Value
  balance_astrict?: Value
  balance_bai?: Value
  integral?: Value
  integral_astrict?: Value
  integral_bai?: Value
  integral_score?: Value

  /* What the buyer adds. */
  spent?: MallCoupon
  remark?: string
  /** The buyer comes to the local shop for it. */
  pickUp?: boolean
}

export const isOrderable = ({ lose, xianzhi, quanxian }: SettlementLine) =>
  isOn(lose) && !(isOn(xianzhi) && Number(quanxian) === 0)

/** Whether two lines have the same goods in the same choice: others may have left the shelf meanwhile. */
export const isSame = (one: SettlementLine, other: SettlementLine) =>
  String(one.goods_id) === String(other.goods_id) && one.goods_attr === other.goods_attr

/** A line with another number of pieces, and what it costs then. Without an address nobody knows what delivery costs. */
export function withCount(line: SettlementLine, count: number, province = ''): SettlementLine {
  const goods = toCents(line.recordMoney) * count
  const changed = { ...line, total_num: count, subtotal: fromCents(goods) }
  const postage = province ? postageFor(line, count, province) : undefined
  return postage === undefined
    ? changed
    : { ...changed, postage: fromCents(postage), subtotal: fromCents(goods + postage) }
}

/** A line of a local shop, which asks the same for bringing any number of pieces, and nothing of those who come for them. */
export function atLocalShop(line: SettlementLine, change: Partial<Pick<SettlementLine, 'total_num' | 'pickUp'>>) {
  const changed = { ...line, ...change }
  const goods = toCents(changed.recordMoney) * changed.total_num
  return { ...changed, subtotal: fromCents(goods + (changed.pickUp ? 0 : toCents(changed.postage))) }
}

/** In cents; nothing when the page can't tell. */
function postageFor({ pattern, content = {} }: SettlementLine, count: number, province: string): number | undefined {
  const isFar = !pelDoisNullVux(content.specialaddress) && String(content.specialaddress).includes(province)
  const [price, freeFrom] = isFar ? [content.specialpostage, content.specialnum] : [content.postage, content.num]
  const kind = Number(pattern)
  if (pelDoisNullVux(price) || (kind !== 2 && kind !== 3)) return undefined
  if (!pelDoisNullVux(freeFrom) && count >= Number(freeFrom)) return 0
  return toCents(price) * (kind === 3 ? count : 1)
}

/** What a coupon takes off in cents: nothing while too little is bought. */
export const couponOf = ({ spent, goods_price, total_num }: SettlementLine) =>
  spent && toCents(goods_price) * total_num >= toCents(spent.least_price) ? toCents(spent.offset_price) : 0

/** What balance and points could pay of a line, in cents. */
const balanceOf = (line: SettlementLine) => (pelDoisNullVux(line.balance) ? 0 : toCents(line.balance_bai))
const pointsOf = (line: SettlementLine) => (pelDoisNullVux(line.integral) ? 0 : toCents(line.integral_bai))

/** Whether a line lets the buyer pay from the balance, or with points. */
export const offersBalance = (line: SettlementLine) => balanceOf(line) > 0 && Number(line.balance_astrict) > 0
export const offersPoints = (line: SettlementLine) => pointsOf(line) > 0 && Number(line.integral_astrict) > 0

const sumOf = (lines: SettlementLine[], amount: (line: SettlementLine) => number) =>
  lines.reduce((sum, line) => sum + amount(line), 0)

/** What can be taken off an order, in cents. */
export const deductible = (lines: SettlementLine[]) => ({
  balance: sumOf(lines, balanceOf),
  points: sumOf(lines, pointsOf),
})

/**
 * What an order costs, in cents. When more could be taken off than there is to pay, points are saved first, then the
 * balance.
 */
export function amountsOf(lines: SettlementLine[], use: { balance: boolean; points: boolean }) {
  const total = sumOf(lines, ({ subtotal }) => toCents(subtotal))
  const coupon = sumOf(lines, couponOf)
  const most = deductible(lines)
  const left = Math.max(total - coupon, 0)
  const balance = use.balance ? Math.min(most.balance, left) : 0
  const points = use.points ? Math.min(most.points, left - balance) : 0
  return { total, coupon, balance, points, due: left - balance - points }
}

/** Why there can't be so many pieces of a line; nothing when there can. */
export function tooMany(lines: SettlementLine[], line: SettlementLine, count: number): string | undefined {
  if (count > Number(line.stock)) return '数量超出当前商品库存'
  if (pelDoisNullVux(line.buyTime) && String(line.buyTime) !== '0') return undefined
  const others = lines.filter((other) => other !== line && String(other.goods_id) === String(line.goods_id))
  if (count + sumOf(others, ({ total_num }) => total_num) > Number(line.buyTime)) return '数量超出范围'
}
