import { refuse } from '../endpoints.ts'
import { slice, type Office } from '../office.ts'
import { isRecent } from './calendar.ts'
import { callerNow } from './callers.ts'

const failures = slice('attempts', () => ({}) as Record<string, number[]>)

const mostFailures = 5
const minutes = 15

/** Wrong tries count only for the address that they come from. Otherwise anybody could lock out other users. */
const keyOf = (what: string) => [what, callerNow()].filter(Boolean).join(' ')

const recent = (office: Office, key: string) =>
  (failures(office)[key] ?? []).filter((time) => isRecent(office, time, minutes * 60_000))

/** Whether there were too many wrong tries at a secret. Then even the right one is refused for some minutes. */
export const isLocked = (office: Office, what: string) => recent(office, keyOf(what)).length >= mostFailures

export const lockedOut = (secret: string) => refuse(`${secret}错误次数过多，请${minutes}分钟后再试`)

/** Counts a wrong try at a secret, or forgets the earlier ones after a right one. Returns `isRight`. */
export function noteTry(office: Office, what: string, isRight: boolean): boolean {
  const all = failures(office)
  for (const key of Object.keys(all)) if (!recent(office, key).length) delete all[key]
  const key = keyOf(what)
  if (isRight) delete all[key]
  else all[key] = [...recent(office, key), office.now()]
  return isRight
}
