import type { Value } from '@/core'

/** A merchant runs a shop in the mall, one in town, or both. Each screen works on one of them. */
export type StoreKind = 'mall' | 'o2o'

/** How the server tells of the merchant's shop. Only one in the normal state, 2, can be worked on. */
export interface ManagedStore {
  id: Value
  shop_name: string
  status: Value
}

/** Windows with a list for each shop have the one in town first, and are told so by this number. */
export const listIndex = (kind: unknown) => (kind === 'mall' ? 1 : 0)
