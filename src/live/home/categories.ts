import type { Value } from '@/core'

/** A category of broadcasts and short videos. */
export interface Category {
  id: Value
  name: string
  /** The address of a picture. */
  app_icon?: string
}

/** The first category, which has the best of all others. */
export const featured: Category = { id: 0, name: '精选' }
