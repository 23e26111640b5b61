import type { Value } from '@/core'

/** What somebody wrote about goods. */
export interface ReviewRecord {
  id?: Value
  u_img?: string
  username: string
  /** The variant that they bought. */
  attr?: string
  create_time: Value
  comment: string
  /** Some may be empty. */
  image?: string[]
}
