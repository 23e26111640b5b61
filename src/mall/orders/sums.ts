import type { Value } from '@/core'
import type { MallOrderRecord } from './record'

export interface SumLine {
  name: string
  amount: Value
  note?: string
  isOff?: boolean
}

type Sums = Pick<
  MallOrderRecord,
  | ('total_price' | 'total_postage' | 'coupon_price' | 'pay_price')
  | ('moneyStatus' | 'balance_deduction' | 'scoreStatus' | 'score' | 'integral_deduction')
>

/** The amounts of an order: the price, the deductions and what the buyer paid. */
export function sumsOf(order: Sums): SumLine[] {
  const { total_price, total_postage, moneyStatus, balance_deduction, coupon_price, pay_price } = order
  const { scoreStatus, score, integral_deduction } = order
  const points = { name: '积分抵扣：', amount: integral_deduction, note: `本次使用${score}积分`, isOff: true }
  return [
    { name: '商品总额：', amount: total_price },
    { name: '运费：', amount: total_postage },
    ...(Number(moneyStatus) === 1 ? [{ name: '余额抵扣：', amount: balance_deduction, isOff: true }] : []),
    ...(Number(scoreStatus) === 1 ? [points] : []),
    { name: '优惠券抵扣：', amount: coupon_price, isOff: true },
    { name: '实付金额', amount: pay_price },
  ]
}
