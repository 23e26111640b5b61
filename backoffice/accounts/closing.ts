import { toAbove } from '../from-above.ts'
import type { Office } from '../office.ts'
import type { User } from './users.ts'

/** What ends with an account. It happens while the user is still known. */
export const [endAllOf, endsWithAccount] = toAbove<[office: Office, user: User]>()
