import * as icons from '@icons'
import type { Value } from '@/core'

/** A change of the balance for text messages. */
export interface Movement {
  id: Value
  type: Value
  /** Only for sent messages: how many are still waiting. */
  file_num?: Value
  /** Only for sent messages: how many there are in all. */
  total_num?: Value
  actual_money: Value
  /** The balance after the change. */
  user_money: Value
  /** Unix seconds. */
  create_time: Value
  /** How the user paid for a recharge: 1 from the balance, 2 with WeChat Pay, 3 with Alipay. */
  paymode_type?: Value
  order_id: Value
  running_water?: Value
}

const recharge = { title: '充值', inDetails: '充值', sign: '+', icon: icons.wallet }

/** The kinds of changes, by `type`. All other types are recharges. */
const kinds: Partial<Record<string, typeof recharge>> = {
  2: { title: '提现', inDetails: '提现', sign: '-', icon: icons.bankCard },
  3: { title: '发送短信费用', inDetails: '发送短信', sign: '-', icon: icons.send },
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
    /** Whether the user paid from one of their balances. */
    isOwnMoney: !isRecharge || Number(paymode_type) === 1,
  }
}
