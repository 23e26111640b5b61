import type { Office } from '../office.ts'
import { levels } from './levels.ts'
import { password } from './people.ts'
import { allUsers } from './users.ts'

/** The accounts that come with the office, for people who try the app. */
export const testAccounts = (office: Office) =>
  allUsers(office)
    .filter((user) => user.uid < 10100 && user.mobile)
    .map(({ username, mobile, grade, merchant }) => ({
      name: username,
      level: merchant ? '商家' : levels[grade].name,
      mobile,
      password,
    }))
