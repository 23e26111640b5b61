import type { Office } from '../office.ts'
import { levels } from './levels.ts'
import { hasFirstPassword, password } from './people.ts'
import { allUsers, type User } from './users.ts'

const record = async (user: User) => ({
  name: user.username,
  level: user.merchant ? '商家' : levels[user.grade].name,
  mobile: user.mobile,
  /** Missing once it was changed. */
  password: (await hasFirstPassword(user)) ? password : undefined,
})

/** The accounts that exist from the start, for people who try the app. */
export const testAccounts = (office: Office) =>
  Promise.all(
    allUsers(office)
      .filter((user) => user.uid < 10100 && user.mobile && user.state === 'active')
      .map(record),
  )
