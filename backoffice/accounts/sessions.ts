import { digest } from '../core/secrets.ts'
import { slice, type Office } from '../office.ts'
import { userByUid, type User } from './users.ts'

/** The digest of each user's one good token, by uid. */
const sessions = slice('sessions', () => ({}) as Record<number, string>)

/** Logs a user in. Whoever was logged in as this user before isn't any more. */
export function signIn(office: Office, user: User) {
  const token = crypto.randomUUID().replaceAll('-', '')
  sessions(office)[user.uid] = digest(token)
  user.seen = office.seconds()
  return { uid: user.uid, token }
}

export const signOut = (office: Office, user: User) => void delete sessions(office)[user.uid]

/** Who makes a call with these session fields; nobody when the token isn't the user's present one. */
export function userOf(office: Office, uid = '', token = ''): User | undefined {
  const user = token ? userByUid(office, uid) : undefined
  return user?.state === 'active' && sessions(office)[user.uid] === digest(token) ? user : undefined
}
