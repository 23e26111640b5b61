import * as icons from '@icons'
import type { Value } from '@/core'
import type { StoreKind } from '../store'
import { isReviewed, type SoldOrder } from './record'

interface OrderState {
  text: string
  icon: string
  /** When the state changes automatically. */
  end?: Value
  /** The text for what happens then. */
  event?: string
  /** The deadline has passed, but the server still has the old state. The page asks it to update the order. */
  isOver?: boolean
}

/** False if there is no deadline. */
const isPast = (deadline: Value | undefined, now: Value | undefined) =>
  Number(deadline) > 0 && Number(deadline) < Number(now)

/** The state of an order for its merchant, by the server's time. */
export function stateOf(kind: StoreKind, order: SoldOrder): OrderState | undefined {
  const { status, expire_time, automatic_time, time } = order
  const reviewed = { text: isReviewed(order) ? '已评价' : '待评价', icon: icons.checkCircleFilled }
  const lost = { text: '订单已失效', icon: icons.closeCircleFilled }
  const states: Record<SoldOrder['status'], OrderState> = {
    1: isPast(expire_time, time)
      ? { ...lost, isOver: true }
      : { text: '待付款', icon: icons.walletFilled, end: expire_time, event: '自动取消' },
    2: kind === 'mall' ? { text: '待发货', icon: icons.packageFilled } : { text: '待使用', icon: icons.shop },
    3: isPast(automatic_time, time)
      ? { ...reviewed, text: '待评价', isOver: true }
      : { text: '待收货', icon: icons.truckFilled, end: automatic_time, event: '自动确认' },
    4: reviewed,
    5: { text: '交易完成', icon: icons.checkCircleFilled },
    20: lost,
  }
  return states[status]
}

export interface Trace {
  deliverystatus?: Value
  list?: { status: string; time: string }[]
}

/** The latest news of a parcel. `undefined` until the courier has it. */
export function newsOf({ deliverystatus = -1, list = [] }: Trace): { text: string; note?: string } | undefined {
  const progress = Number(deliverystatus)
  const [last] = list
  if (progress < 0) return undefined
  if (progress === 0) return { text: '您的包裹已揽收' }
  if (progress <= 2) return last && { text: last.status, note: last.time }
  return progress === 3 ? { text: '您的快递已签收', note: last?.time } : { text: '您的快递出现异常' }
}
