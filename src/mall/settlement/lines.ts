import { fromCents, isOn, pelDoisNullVux, toCents, type Value } from '@/core'
import type { GoodsLine } from '@/kit'
import type { MallCoupon } from '../coupons/record'

/** The postage of a shop. Far provinces can have amounts of their own; 0 means that the general one counts. */
interface PostageTemplate {
  postage?: Value
  /** From this number of pieces on, delivery is free. */
  num?: Value
  /** The names of the far provinces. */
  specialaddress?: string | string[]
  specialpostage?: Value
  specialnum?: Value
}

/** One choice of some goods that the buyer is about to order. Amounts are in yuan. */
export interface SettlementLine extends GoodsLine {
  goods_id: Value
  title: string
  img: string
  /** The choice as a text. */
  goods_attr: string
  goods_price: Value
  recordMoney: Value
  total_num: number
  /** 1: there is enough in stock, and the purchase limit allows it. */
  lose: Value
  /** 1: only for members from `levelName` on. Then `quanxian` tells whether the buyer is one. */
  xianzhi: Value
  quanxian: Value
  levelName?: string
  subtotal: Value
  postage: Value
  /** 2: one amount for all pieces. 3: an amount for each piece. */
  pattern?: Value
  content?: PostageTemplate
  /** 1: the local shop doesn't deliver. */
  is_goshop?: Value
  /** The promises of the shop, as JSON. */
  standard?: string
  /** 1: there are coupons for these goods. */
  coupon: Value
  /** How much can be paid from the balance. The fields for points have the same meaning. */
  balance?: Value
  balance_astrict?: Value
  balance_bai?: Value
  integral?: Value
  integral_astrict?: Value
  integral_bai?: Value
  integral_score?: Value

  /* The choices of the buyer. */
  spent?: MallCoupon
  remark?: string
  /** The buyer picks the goods up at the local shop. */
  pickUp?: boolean
}

export const isOrderable = ({ lose, xianzhi, quanxian }: SettlementLine) =>
  isOn(lose) && !(isOn(xianzhi) && Number(quanxian) === 0)

/**
 * Whether two lines have the same goods in the same choice. Their positions can't be compared, as lines may be missing
 * after loading again.
 */
export const isSame = (one: SettlementLine, other: SettlementLine) =>
  String(one.goods_id) === String(other.goods_id) && one.goods_attr === other.goods_attr

/** A line with another number of pieces and its new amounts. Without an address the postage stays. */
export function withCount(line: SettlementLine, count: number, province = ''): SettlementLine {
  const goods = toCents(line.recordMoney) * count
  const changed = { ...line, total_num: count, subtotal: fromCents(goods) }
  const postage = province ? postageFor(line, count, province) : undefined
  return postage === undefined
    ? changed
    : { ...changed, postage: fromCents(postage), subtotal: fromCents(goods + postage) }
}

/**
 * A changed line of a local shop. Its postage is the same for any number of pieces, and 0 for buyers who pick them up.
 */
export function atLocalShop(line: SettlementLine, change: Partial<Pick<SettlementLine, 'total_num' | 'pickUp'>>) {
  const changed = { ...line, ...change }
  const goods = toCents(changed.recordMoney) * changed.total_num
  return { ...changed, subtotal: fromCents(goods + (changed.pickUp ? 0 : toCents(changed.postage))) }
}

/** The postage in cents. `undefined` if the page can't calculate it. */
function postageFor({ pattern, content = {} }: SettlementLine, count: number, province: string): number | undefined {
  const isFar = !pelDoisNullVux(content.specialaddress) && String(content.specialaddress).includes(province)
  const [price, freeFrom] = isFar ? [content.specialpostage, content.specialnum] : [content.postage, content.num]
  const kind = Number(pattern)
  if (pelDoisNullVux(price) || (kind !== 2 && kind !== 3)) return undefined
  if (!pelDoisNullVux(freeFrom) && count >= Number(freeFrom)) return 0
  return toCents(price) * (kind === 3 ? count : 1)
}

/** What a coupon takes off, in cents. 0 if its least amount isn't reached. */
export const couponOf = ({ spent, goods_price, total_num }: SettlementLine) =>
  spent && toCents(goods_price) * total_num >= toCents(spent.least_price) ? toCents(spent.offset_price) : 0

/** How much of a line can be paid from the balance, in cents. */
const balanceOf = (line: SettlementLine) => (pelDoisNullVux(line.balance) ? 0 : toCents(line.balance_bai))
const pointsOf = (line: SettlementLine) => (pelDoisNullVux(line.integral) ? 0 : toCents(line.integral_bai))

/** Whether a line can be paid from the balance. */
export const offersBalance = (line: SettlementLine) => balanceOf(line) > 0 && Number(line.balance_astrict) > 0
export const offersPoints = (line: SettlementLine) => pointsOf(line) > 0 && Number(line.integral_astrict) > 0

const sumOf = (lines: SettlementLine[], amount: (line: SettlementLine) => number) =>
  lines.reduce((sum, line) => sum + amount(line), 0)

/** How much of an order can be paid from the balance and with points, in cents. */
export const deductible = (lines: SettlementLine[]) => ({
  balance: sumOf(lines, balanceOf),
  points: sumOf(lines, pointsOf),
})

/**
 * The amounts of an order, in cents. If the deductions are more than the price, fewer points are taken, then less of
 * the balance.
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

/** Why a line can't have so many pieces. `undefined` if it can. */
export function tooMany(lines: SettlementLine[], line: SettlementLine, count: number): string | undefined {
  if (count > Number(line.stock)) return '数量超出当前商品库存'
  if (pelDoisNullVux(line.buyTime) && String(line.buyTime) !== '0') return undefined
  const others = lines.filter((other) => other !== line && String(other.goods_id) === String(line.goods_id))
  if (count + sumOf(others, ({ total_num }) => total_num) > Number(line.buyTime)) return '数量超出范围'
}
