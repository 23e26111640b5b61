import type { Value } from '@/core'

/** What broadcasts and short videos are about. */
export interface Category {
  id: Value
  name: string
  /** A picture. */
  app_icon?: string
}

/** The best of all categories. */
export const featured: Category = { id: 0, name: '精选' }
