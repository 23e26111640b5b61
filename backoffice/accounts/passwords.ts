import { isLocked, lockedOut, noteTry } from '../core/attempts.ts'
import { matches, saltOf } from '../core/secrets.ts'
import { refuse, type ServerReply } from '../endpoints.ts'
import type { Office } from '../office.ts'
import type { User } from './users.ts'

/** Checks a password that somebody has entered. Returns the refusal, or `undefined` when the password is right. */
export async function refusalOf(
  office: Office,
  user: User,
  kind: 'password' | 'payPassword',
  entered: string,
  wrong: string,
): Promise<ServerReply | undefined> {
  const hash = user[kind]
  const guess = `${kind}:${user.uid} ${saltOf(hash)}`
  if (isLocked(office, guess)) return lockedOut('密码')
  // Counts as wrong until it is checked: more tries may come meanwhile.
  noteTry(office, guess, false)
  if (!(await matches(entered, hash))) return refuse(wrong)
  noteTry(office, guess, true)
}
