import type { Value } from '@/core'

type MealKey = 'breakfast' | 'lunch' | 'dinner' | 'night'

export interface Meal {
  key: MealKey
  text: string
  /** What the toast says when it was paid for. */
  reward: string
  hours: string
  from: number
  /** From this hour on an unclaimed one is lost. The last meal goes on past midnight. */
  until: number
  picture: string
}

/** In the order of the server's list of those that were claimed. */
export const meals: Meal[] = [
  {
    key: 'breakfast',
    text: '早饭补贴',
    reward: '早餐奖励',
    picture: 'pancakes',
    hours: '07:00-10:00',
    from: 7,
    until: 10,
  },
  {
    key: 'lunch',
    text: '午饭补贴',
    reward: '午餐奖励',
    picture: 'bento-box',
    hours: '11:00-14:00',
    from: 11,
    until: 14,
  },
  {
    key: 'dinner',
    text: '晚饭补贴',
    reward: '晚餐奖励',
    picture: 'pot-of-food',
    hours: '17:00-20:00',
    from: 17,
    until: 20,
  },
  {
    key: 'night',
    text: '夜宵补贴',
    reward: '夜宵奖励',
    picture: 'steaming-bowl',
    hours: '21:00-02:00',
    from: 21,
    until: 24,
  },
]

export interface MealSubsidyStatus {
  /** Points for each meal; 0 pays nothing. */
  config: Record<MealKey, Value>
  /** 1: claimed today. */
  log: Value[]
  /** Of the server's clocks: meals have their hours there. */
  zone?: Value
}

export const unpaid: MealSubsidyStatus = {
  config: { breakfast: '0', lunch: '0', dinner: '0', night: '0' },
  log: [0, 0, 0, 0],
}

/** The hours at which the phases of the day begin: a wait for a meal and its time, by turns. */
const starts = [2, 7, 10, 11, 14, 17, 20, 21]

/** From 1 to 8. The last phase ends in the night. */
export const phaseAt = (hour: number) => starts.filter((start) => start <= hour).length || starts.length

/** The meal that a phase waits for or belongs to. */
export const mealOf = (phase: number) => meals[Math.ceil(phase / 2) - 1]

export const isOpen = (phase: number) => phase % 2 === 0
