import type { Value } from '@/core'

/** The parameters of the share page: goods with whose sale the user earns. */
export interface EarningParam {
  id: Value
  /** The platform, as endpoints name it. */
  type?: string
  /** The commission for one sale, in yuan. */
  commission?: Value
  /** The recommendation text. It may contain markup. */
  sintro?: string
  title?: string
}

/** The texts and pictures that the server creates for sharing goods. */
export interface Material {
  /** The facts, how to get the app, the link for buying and Taobao's code. A single text is the facts. */
  text: string | string[]
  link?: { title?: string }
  /** The address of the poster. */
  images: string
  /** The pictures of the goods. */
  lunbo: string[]
}
