import { toAbove } from '../from-above.ts'
import type { Office } from '../office.ts'
import type { User } from './users.ts'

/** Lets other folders remove their records of a user who closes the account. The user's own record is still complete then. */
export const [endAllOf, endsWithAccount] = toAbove<[office: Office, user: User]>()
