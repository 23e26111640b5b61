import { storage } from '@/engine/page'
import { isOn, type Value } from './globals'

export type ReviewedSystem = 'ios' | 'android'

/** 1 hides something while a store reviews the app for that system. */
export interface ReviewSwitches {
  iosswitch?: Value
  androidswitch?: Value
}

const both: ReviewedSystem[] = ['ios', 'android']
const flags: Record<ReviewedSystem, string> = { ios: 'isIosShen', android: 'isAndroidShen' }

const isReviewed = (system: ReviewedSystem) => isOn(storage.get(flags[system]))

/** Whether a store is reviewing the installed version. Earnings, adverts and outside logins are hidden then. */
export const isInReview = () => both.some(isReviewed)

/** Whether something may be seen while a store reviews the app. */
export const isItemShown = (item: ReviewSwitches, systems = both) =>
  !systems.some((system) => isOn(item[`${system}switch`]) && isReviewed(system))
