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

/** The day, and the time without leading zeros: 2021-03-04-9:5:7. */
export function awardTime(seconds: Value): string {
  const time = new Date(Number(seconds) * 1000)
  const day = [time.getMonth() + 1, time.getDate()].map((part) => String(part).padStart(2, '0'))
  const clock = [time.getHours(), time.getMinutes(), time.getSeconds()]
  return [time.getFullYear(), ...day, clock.join(':')].join('-')
}
