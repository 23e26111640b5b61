import type { Office } from '../office.ts'
import type { User } from './users.ts'

type Ending = (office: Office, user: User) => void

const endings: Ending[] = []

/** Declares what ends with an account. It happens while the user is still known. */
export const endsWithAccount = (end: Ending) => void endings.push(end)

export function endAllOf(office: Office, user: User) {
  for (const end of endings) end(office, user)
}
