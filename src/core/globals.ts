import { storage } from '@/engine/page'
import { pelDoisNullVux } from './format'

/* What every page may ask about the app's present state. Storage is read afresh each time. */

/** The server sends switches and amounts as numbers or as texts. */
export type Value = string | number

/** Whether a switch is 1, as a number or as a text. */
export const isOn = (value: unknown) => Number(value) === 1

/** A stored value, or the empty text where the app counts it as none. */
export function stored(key: string): string {
  const value = storage.get<Value>(key)
  return pelDoisNullVux(value) ? '' : String(value)
}

/** The user who is logged in, or the empty text. */
export const uid = () => stored('uid')

/** Whether the user has agreed to the privacy policy: partners, pushes and the clipboard wait for that. */
export const hasConsent = () => String(storage.get('isShowGuide')) === 'true'
