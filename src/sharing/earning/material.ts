import type { Value } from '@/core'

/** Goods by whose sale the user earns. */
export interface EarningParam {
  id: Value
  /** The platform, as endpoints call it. */
  type?: string
  /** What the user earns with one sale, in yuan. */
  commission?: Value
  /** Why the goods are good; it may hold markup. */
  sintro?: string
  title?: string
}

/** What the server makes of goods for those who share them. */
export interface Material {
  /** The facts, how to get the app, the link for buying and the Taobao code; or the facts alone. */
  text: string | string[]
  link?: { title?: string }
  /** The poster, and the pictures of the goods. */
  images: string
  lunbo: string[]
}
