import { storage } from '@/engine/page'
import { isOn, type Value } from './globals'

export type ReviewedSystem = 'ios' | 'android'

/** 1: hidden while a store reviews the app for that system. */
export interface ReviewSwitches {
  iosswitch?: Value
  androidswitch?: Value
}

const both: ReviewedSystem[] = ['ios', 'android']
const flags: Record<ReviewedSystem, string> = { ios: 'isIosShen', android: 'isAndroidShen' }

const isReviewed = (system: ReviewedSystem) => isOn(storage.get(flags[system]))

/**
 * Whether a store is reviewing this version of the app. Earnings, adverts and logins with outside accounts are hidden
 * then.
 */
export const isInReview = () => both.some(isReviewed)

/** Whether an item is shown, as some are hidden while a store reviews the app. */
export const isItemShown = (item: ReviewSwitches, systems = both) =>
  !systems.some((system) => isOn(item[`${system}switch`]) && isReviewed(system))
