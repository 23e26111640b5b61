import { pelDoisNullVux, type Value } from '@/core'

/** The code of a coupon. Some codes belong to an account number. */
interface CouponCode {
  CardNumber?: string
  CardPass: string
}

export interface PrivilegeOrderRecord {
  orderid: string
  title: string
  price: Value
  /** 1: delivered, 2: failed, 3: refunded, otherwise waiting. */
  status?: Value
  /** Seconds. */
  create_time: Value
  /** The codes of coupons. Empty for recharged accounts. */
  card_number?: CouponCode[] | ''
  img?: string
  /** The notes on the use: markup, with its tags escaped as entities. */
  count?: string
}

const waiting = { text: '待处理', look: 'waiting' }
const states: Partial<Record<string, typeof waiting>> = {
  1: { text: '充值成功', look: 'done' },
  2: { text: '充值失败', look: 'over' },
  3: { text: '退款成功', look: 'over' },
}

/** The state of an order: its text and its look. */
export const stateOf = ({ status = '' }: PrivilegeOrderRecord) => states[status] ?? waiting

export const isCoupon = ({ card_number }: PrivilegeOrderRecord) => !pelDoisNullVux(card_number)
