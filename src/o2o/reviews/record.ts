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
  /** 1 to 5. */
  grade?: Value
  /** What the shop answered. */
  deep?: string
  /** Only 1 is shown. */
  status?: Value
}

/** Blanks that are as high as a text. */
const blank = '\u3000'

/** The skeleton of a list is drawn from these. */
export const sampleReviews = Array<ReviewRecord>(3).fill({ username: blank, create_time: 0, comment: blank })
