import * as icons from '@icons'
import type { Value } from '@/core'

/** A change of the money from which messages are paid. */
export interface Movement {
  id: Value
  type: Value
  /** Of a sending: how many messages still wait, and how many there are. */
  file_num?: Value
  total_num?: Value
  actual_money: Value
  /** What was left afterwards. */
  user_money: Value
  /** Seconds. */
  create_time: Value
  /** How it was paid in: 1 from the balance, 2 with WeChat Pay, 3 with Alipay. */
  paymode_type?: Value
  order_id: Value
  running_water?: Value
}

const recharge = { title: '充值', inFull: '充值', sign: '+', icon: icons.wallet }

/** What kinds there are, by `type`. */
const kinds: Partial<Record<string, typeof recharge>> = {
  2: { title: '提现', inFull: '提现', sign: '-', icon: icons.bankCard },
  3: { title: '发送短信费用', inFull: '发送短信', sign: '-', icon: icons.send },
}

const payments: Partial<Record<string, string>> = { 1: '余额支付', 2: '微信支付' }

export function describe({ type, file_num, paymode_type }: Movement) {
  const kind = kinds[type] ?? recharge
  const isSending = Number(type) === 3
  const isWaiting = isSending && Number(file_num) >= 1
  const isRecharge = kind === recharge
  return {
    ...kind,
    isSending,
    isWaiting,
    icon: isWaiting ? icons.clock : kind.icon,
    payment: isRecharge ? (payments[String(paymode_type)] ?? '支付宝支付') : '短信余额',
    /** Whether it was paid with money that the user had here. */
    isOwnMoney: !isRecharge || Number(paymode_type) === 1,
  }
}
