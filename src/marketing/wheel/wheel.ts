import type { GoodsRecord, Value } from '@/core'
import type { Prize } from './PrizeGrid.vue'

/** Something that the user has won. */
export interface WheelAward {
  id: Value
  prize: string
  /** Unix seconds. */
  create_time: Value
}

export interface WheelInfo {
  list: Prize[]
  /** How many draws are left. */
  chou: Value
  /** True, or why the user may not draw. */
  zige: true | string
  /** The rules, as markup. */
  content: string
  /** What earns more draws. */
  task: { title: string; content: string }[]
  awards: WheelAward[]
  goods?: GoodsRecord
}

const endless = 999_990

export const isEndless = ({ chou }: Pick<WheelInfo, 'chou'>) => Number(chou) >= endless

export const endpoint = 'wheel_surf/index'
