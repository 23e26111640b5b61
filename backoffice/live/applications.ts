import type { User } from '../accounts/users.ts'
import { slice, type Office } from '../office.ts'

/** Somebody's wish to become an anchor. */
export interface Application {
  uid: number
  /** 1 for themselves, 2 for their shop. */
  type: 1 | 2
  /** 0 waits for its review, 1 approved, 2 refused, 3 disabled. */
  status: 0 | 1 | 2 | 3
}

export const applications = slice('anchor-applications', () => ({ all: [] as Application[] }))

export const applicationOf = (office: Office, { uid }: User) => applications(office).all.find((one) => one.uid === uid)
