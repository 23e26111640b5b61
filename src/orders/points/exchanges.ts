import type { Value } from '@/core'

/** Goods that somebody got for points. */
export interface ScoreOrderRecord {
  id: Value
  title: string
  img: string
  num: Value
  score: Value
  order_number: string
  /** Unix seconds. */
  create_time: Value
  status: ScoreOrderStatus
}

/** Awaits review; approved; dispatched; received; refused, and the points returned. */
type ScoreOrderStatus = 0 | 1 | 2 | 3 | 4

/** How each state reads on the card in the list, and on the order's own page. */
const texts: Record<ScoreOrderStatus, [card: string, details: string]> = {
  0: ['待审核', '待审核'],
  1: ['审核通过待发放', '审核通过代发货'],
  2: ['已发放', '已发货'],
  3: ['已发放', '已收货'],
  4: ['已退还积分', '已退还积分'],
}

export const cardText = ({ status }: Partial<ScoreOrderRecord>) => texts[status!]?.[0]
export const detailsText = ({ status }: Partial<ScoreOrderRecord>) => texts[status!]?.[1]

/** Only then is there a parcel to follow. */
export const isOnItsWay = ({ status }: Partial<ScoreOrderRecord>) => Number(status) === 2
