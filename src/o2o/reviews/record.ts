import type { Value } from '@/core'

/** A buyer's review of goods. */
export interface ReviewRecord {
  id?: Value
  u_img?: string
  username: string
  /** The variant that the buyer has bought. */
  attr?: string
  create_time: Value
  comment: string
  /** The addresses of the pictures. Some may be empty. */
  image?: string[]
  /** 1 to 5. */
  grade?: Value
  /** The shop's answer. */
  deep?: string
  /** Only reviews with 1 are shown. */
  status?: Value
}

/** A blank that gives its line the height of a text. */
const blank = '\u3000'

/** The skeleton of a list is drawn from these. */
export const sampleReviews = Array<ReviewRecord>(3).fill({ username: blank, create_time: 0, comment: blank })
