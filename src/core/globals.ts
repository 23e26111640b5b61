import { storage } from '@/engine/page'
import { pelDoisNullVux } from './format'

/* The app's present state for all pages. The storage is read at each call, as other pages write to it. */

/** The server sends switches and amounts as numbers or as texts. */
export type Value = string | number

/** Whether a switch is 1, as a number or as a text. */
export const isOn = (value: unknown) => Number(value) === 1

/** A stored value as text. Empty if it counts as not set. */
export function stored(key: string): string {
  const value = storage.get<Value>(key)
  return pelDoisNullVux(value) ? '' : String(value)
}

/** The id of the user who is logged in, or an empty text. */
export const uid = () => stored('uid')

/**
 * Whether the user has agreed to the privacy policy. Before, the app uses no partner, no push service and no clipboard.
 */
export const hasConsent = () => String(storage.get('isShowGuide')) === 'true'
