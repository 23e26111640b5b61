import { allUsers, isFan, type User } from '../accounts/users.ts'
import { dice } from '../core/random.ts'
import type { Office } from '../office.ts'

/** Some have lost interest. */
const isAsleep = ({ uid }: User) => dice(`asleep ${uid}`).chance(0.2)

/** The fans who look in now and then. */
export const lively = (office: Office) => allUsers(office).filter((user) => isFan(user) && !isAsleep(user))
