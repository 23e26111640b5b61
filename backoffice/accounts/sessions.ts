import { day } from '../core/calendar.ts'
import { digest } from '../core/secrets.ts'
import { slice, type Office } from '../office.ts'
import { userByUid, type User } from './users.ts'

interface Session {
  /** The digest of the user's one good token. */
  token: string
  /** When they logged in. */
  since: number
}

/** By uid. */
const sessions = slice('sessions', () => ({}) as Record<number, Session>)

/** As long as the app keeps one. */
const longest = 31 * day

/** Logs a user in. Whoever was logged in as this user before isn't any more. */
export function signIn(office: Office, user: User) {
  const token = crypto.randomUUID().replaceAll('-', '')
  user.seen = office.seconds()
  sessions(office)[user.uid] = { token: digest(token), since: user.seen }
  return { uid: user.uid, token }
}

export const signOut = (office: Office, user: User) => void delete sessions(office)[user.uid]

/** Who makes a call with these session fields; nobody when the token isn't the user's present one. */
export function userOf(office: Office, uid = '', token = ''): User | undefined {
  const user = token ? userByUid(office, uid) : undefined
  const session = user && sessions(office)[user.uid]
  const isGood = session?.token === digest(token) && office.seconds() - session.since < longest
  return isGood && user?.state === 'active' ? user : undefined
}
