import type { GoodsRecord, Value } from '@/core'
import type { Prize } from './PrizeGrid.vue'

/** A prize that the user has won. */
export interface WheelAward {
  id: Value
  prize: string
  /** Unix seconds. */
  create_time: Value
}

export interface WheelInfo {
  list: Prize[]
  /** How many draws the user has left. */
  chou: Value
  /** `true` if the user may draw, otherwise the reason why not. */
  zige: true | string
  /** The rules, as HTML. */
  content: string
  /** The tasks that earn more draws. */
  task: { title: string; content: string }[]
  awards: WheelAward[]
  goods?: GoodsRecord
}

const endless = 999_990

export const isEndless = ({ chou }: Pick<WheelInfo, 'chou'>) => Number(chou) >= endless

export const endpoint = 'wheel_surf/index'
