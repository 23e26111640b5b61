import { allUsers, isFan, type User } from '../accounts/users.ts'
import { dice } from '../core/random.ts'
import type { Office } from '../office.ts'

/** Whether a fan never does anything. One in five is like that. */
const isAsleep = ({ uid }: User) => dice(`asleep ${uid}`).chance(0.2)

/** The fans who still use the app. */
export const activeFans = (office: Office) => allUsers(office).filter((user) => isFan(user) && !isAsleep(user))
