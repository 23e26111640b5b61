import { day } from '../core/calendar.ts'
import { digest } from '../core/secrets.ts'
import { slice, type Office } from '../office.ts'
import { userByUid, type User } from './users.ts'

interface Session {
  /** The digest of the token. A user has only one valid token. */
  token: string
  /** When the user logged in, in seconds. */
  since: number
}

/** By uid. */
const sessions = slice('sessions', () => ({}) as Record<number, Session>)

/** How long a session is valid. The app forgets it after the same time. */
const longest = 31 * day

/** Logs a user in. This ends the user's former session. */
export function signIn(office: Office, user: User) {
  const token = crypto.randomUUID().replaceAll('-', '')
  user.seen = office.seconds()
  sessions(office)[user.uid] = { token: digest(token), since: user.seen }
  return { uid: user.uid, token }
}

export const signOut = (office: Office, user: User) => void delete sessions(office)[user.uid]

/** The user of a session; `undefined` if the token is wrong or has expired. */
export function userOf(office: Office, uid = '', token = ''): User | undefined {
  const user = token ? userByUid(office, uid) : undefined
  const session = user && sessions(office)[user.uid]
  const isGood = session?.token === digest(token) && office.seconds() - session.since < longest
  return isGood && user?.state === 'active' ? user : undefined
}
