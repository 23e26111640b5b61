import type { Value } from '@/core'

/** An exchange of points for goods. */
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

/** 0: awaits review. 1: approved. 2: sent. 3: received. 4: refused, and the points were returned. */
type ScoreOrderStatus = 0 | 1 | 2 | 3 | 4

/** The texts for each status: on the card in the list, and on the details page. */
const texts: Record<ScoreOrderStatus, [card: string, details: string]> = {
  0: ['待审核', '待审核'],
  1: ['审核通过待发放', '审核通过代发货'],
  2: ['已发放', '已发货'],
  3: ['已发放', '已收货'],
  4: ['已退还积分', '已退还积分'],
}

export const cardText = ({ status }: Partial<ScoreOrderRecord>) => texts[status!]?.[0]
export const detailsText = ({ status }: Partial<ScoreOrderRecord>) => texts[status!]?.[1]

/** Whether there is a parcel to follow. */
export const isOnItsWay = ({ status }: Partial<ScoreOrderRecord>) => Number(status) === 2
