import type { Value } from '@/core'

/** A search that keeps to one shop. */
interface ShopOnly {
  storeId?: Value
  shopName?: string
}

declare module '@/engine/page' {
  interface PageParams {
    /** `type` "1" or `mall` is the mall, as is none; "0" or `o2o` are the shops nearby. */
    'o2o-mall/search-original': ShopOnly & { type?: string }
    /** `type` is the tab that is shown first. */
    'o2o-mall/search-entire-win': ShopOnly & { type: '0' | '1'; wd: string }
  }
}

/** What was searched on this phone, in the mall and nearby. */
export const historyKey = '__mallsearch__'
