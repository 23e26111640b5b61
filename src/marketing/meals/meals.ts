import type { Value } from '@/core'

type MealKey = 'breakfast' | 'lunch' | 'dinner' | 'night'

export interface Meal {
  key: MealKey
  text: string
  /** The text of the toast when the user gets the points. */
  reward: string
  hours: string
  from: number
  /**
   * From this hour on the points can't be claimed any more. It is 24 for the last meal, although that goes on after
   * midnight.
   */
  until: number
  picture: string
}

/** The meals, in the order of `log` in `MealSubsidyStatus`. */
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
  /** The points for each meal. 0: none. */
  config: Record<MealKey, Value>
  /** For each meal, 1 if the user has claimed its points today. */
  log: Value[]
  /** The server's distance from UTC, in minutes. The meals begin by the server's time. */
  zone?: Value
}

export const noSubsidy: MealSubsidyStatus = {
  config: { breakfast: '0', lunch: '0', dinner: '0', night: '0' },
  log: [0, 0, 0, 0],
}

/** The hours at which the phases of the day begin. The phases before a meal and during a meal take turns. */
const starts = [2, 7, 10, 11, 14, 17, 20, 21]

/** The phase of the day, from 1 to 8. The last one goes on after midnight. */
export const phaseAt = (hour: number) => starts.filter((start) => start <= hour).length || starts.length

/** The meal of a phase: the current one, or the next one. */
export const mealOf = (phase: number) => meals[Math.ceil(phase / 2) - 1]

export const isMealTime = (phase: number) => phase % 2 === 0
