import { fromCents as asPrice, isOn, toCents, type Value } from '@/core'
import type { Plain } from '@/engine/page'
import { shopSetting, type StoreKind } from '../store'

/** The form for a merchant's goods. Amounts are in yuan, as typed. An empty field means 0. */
export interface GoodsForm {
  title: string
  info: string
  cid: Value
  cate_name: string
  price: string
  commission: string
  supply_price: string
  discount_price: string
  stock: string
  postage: string
  stop_time: number
  postage_id: Value
  postage_name: string
  quota: string
  balance_astrict: string
  balance: boolean
  balance_bai: string
  integral_astrict: string
  integral: boolean
  integral_bai: string
  end_time: string
  is_live_broadcast: boolean
  promotion: string
  is_hot: boolean
  is_offer: boolean
  is_boutique: boolean
  is_new: boolean
  is_postage: boolean
  is_quick_refund: boolean
}

const amounts = ['price', 'commission', 'supply_price', 'discount_price', 'postage', 'promotion'] as const
const deductions = ['balance_bai', 'integral_bai'] as const
const counts = ['stock', 'quota', 'balance_astrict', 'integral_astrict', 'end_time'] as const
const switches = ['balance', 'integral', 'is_live_broadcast'] as const
const flags = ['is_hot', 'is_offer', 'is_boutique', 'is_new', 'is_postage', 'is_quick_refund'] as const
const texts = ['title', 'info', 'cate_name', 'postage_name'] as const

const each = <Name extends string, T>(names: readonly Name[], value: (name: Name) => T) =>
  Object.fromEntries(names.map((name) => [name, value(name)])) as Record<Name, T>

/** Fills the form from the server's record. Without a record the form is for new goods. */
export const formOf = (record: Plain = {}): GoodsForm => ({
  ...each(texts, (name) => String(record[name] ?? '')),
  // Empty instead of 0, so that the user doesn't have to delete the 0 before typing.
  ...each([...amounts, ...deductions, ...counts], (name) => (Number(record[name]) ? String(record[name]) : '')),
  ...each([...switches, ...flags], (name) => isOn(record[name]) || record[name] === 'true'),
  cid: record.cid ?? '',
  postage_id: record.postage_id ?? 0,
  stop_time: Number(record.stop_time) || 0,
})

/** The form's values as the server expects them. */
export const fieldsOf = (form: GoodsForm): Plain => ({
  ...form,
  ...each([...amounts, ...deductions], (name) => form[name] || '0.00'),
  ...each(counts, (name) => form[name] || 0),
  ...each(flags, (name) => (form[name] ? 1 : 0)),
})

/** The operator's rules for the goods of a shop. Rates and shares are in per cent. */
export interface GoodsTerms {
  /**
   * 1: the operator sets the commission rate. 2: the merchant sets it, but not below `rate`. Otherwise there is no
   * commission field.
   */
  mode: string
  rate: number
  balance: { isOn: boolean; share: number }
  integral: { isOn: boolean; share: number }
}

export const termsOf = (kind: StoreKind): GoodsTerms => ({
  mode: shopSetting(kind, 'FixedCommission'),
  rate: Number(shopSetting(kind, 'GoodsLv')),
  balance: { isOn: shopSetting(kind, 'Balance') === '1', share: Number(shopSetting(kind, 'Bai')) },
  integral: { isOn: shopSetting(kind, 'Integral') === '1', share: Number(shopSetting(kind, 'Jifen')) },
})

/** The supply price plus the commission, in cents. */
export const leastPrice = ({ supply_price: supply, commission }: Pick<GoodsForm, 'supply_price' | 'commission'>) =>
  toCents(supply) + Math.round((toCents(supply) * Number(commission)) / 100)

/** How much higher the price may be than `leastPrice`, in cents. */
const mostAbove = 100

/** Calculates the price after the supply price or the commission has changed. */
export function reprice(form: GoodsForm) {
  const cents = leastPrice(form)
  form.discount_price = cents ? asPrice(cents) : ''
}

/**
 * Removes the deductions if the goods have no price. Only for when the user has finished typing: while they replace a
 * number, the field may be empty for a moment.
 */
export function dropDeductions(form: GoodsForm) {
  if (!toCents(form.supply_price)) form.balance_bai = form.integral_bai = ''
}

/** The typed deduction, but at most the allowed share of the price. */
export function capped(form: GoodsForm, amount: string, share: number): string {
  const most = Math.round((toCents(form.discount_price) * share) / 100)
  if (!toCents(form.supply_price)) return ''
  return toCents(amount) > most ? asPrice(most) : amount
}

/** Why the form can't be saved. `undefined` if it can. */
export function objection(form: GoodsForm, { mode, rate }: GoodsTerms): string | undefined {
  const price = toCents(form.discount_price)
  const least = leastPrice(form)
  if (price < least || price > least + mostAbove) return '折扣价格修改有误'
  if (toCents(form.price) < price) return '商品原价不得小于折扣价格'
  if (mode === '2' && Number(form.commission) < rate) return `佣金率不得小于${rate}%`
  if (toCents(form.balance_bai) + toCents(form.integral_bai) > price) return '余额和积分抵扣的总钱不得超过折扣价格'
  // The anchor's commission is paid from the supply price.
  if (form.is_live_broadcast && toCents(form.promotion) > toCents(form.supply_price)) return '推广金额不得超过供货价'
}
