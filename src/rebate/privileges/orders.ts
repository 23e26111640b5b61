import { pelDoisNullVux, type Value } from '@/core'

/** A code that is turned into what it is good for. Some belong to an account. */
interface CouponCode {
  CardNumber?: string
  CardPass: string
}

export interface PrivilegeOrderRecord {
  orderid: string
  title: string
  price: Value
  /** 1: delivered, 2: failed, 3: paid back; others wait. */
  status?: Value
  /** Seconds. */
  create_time: Value
  /** Of coupons; empty where an account was recharged. */
  card_number?: CouponCode[] | ''
  img?: string
  /** How it is used: markup whose brackets are written out. */
  count?: string
}

const waiting = { text: '待处理', look: 'waiting' }
const states: Partial<Record<string, typeof waiting>> = {
  1: { text: '充值成功', look: 'done' },
  2: { text: '充值失败', look: 'over' },
  3: { text: '退款成功', look: 'over' },
}

/** How an order stands, and how that looks. */
export const stateOf = ({ status = '' }: PrivilegeOrderRecord) => states[status] ?? waiting

export const isCoupon = ({ card_number }: PrivilegeOrderRecord) => !pelDoisNullVux(card_number)
