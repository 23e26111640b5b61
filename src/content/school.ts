import type { Value } from '@/core'

/** Something to learn from the operator. */
export interface SchoolItem {
  id: Value
  title: string
  img: string
  /** Unix seconds. */
  create_time: number
  view_count: number
}

export interface SchoolArticle extends SchoolItem {
  author: string
  /** Markup, escaped as a whole. */
  content: string
}
