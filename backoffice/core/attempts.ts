import { refuse } from '../endpoints.ts'
import { slice, type Office } from '../office.ts'

const failures = slice('attempts', () => ({}) as Record<string, number[]>)

const mostFailures = 5
const minutes = 15

const recent = (office: Office, what: string) =>
  (failures(office)[what] ?? []).filter((time) => time > office.now() - minutes * 60_000)

/** Whether a secret has been guessed wrong so often that nobody may try for now, not even with the right one. */
export const isLocked = (office: Office, what: string) => recent(office, what).length >= mostFailures

export const lockedOut = (secret: string) => refuse(`${secret}错误次数过多，请${minutes}分钟后再试`)

/** Takes down how a try at a secret went, and hands the outcome on. */
export function tried(office: Office, what: string, isRight: boolean): boolean {
  if (isRight) delete failures(office)[what]
  else failures(office)[what] = [...recent(office, what), office.now()]
  return isRight
}
