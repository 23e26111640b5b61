import type { Value } from '@/core'
import type { TaobaoGoods } from '../goods'

/** A message about goods. Its type is 1 for a text and 2 for a picture; anything else is a video. */
export interface Material {
  type: Value
  /** The text with its markup, or the address of the picture. */
  content?: string
  /** The address of the video. */
  url_content?: string
}

export interface Stuff extends TaobaoGoods {
  /** As many as took the coupon are told to watch. */
  coupon_receive?: Value
  liveMaterial?: Material[]
}

export const isText = ({ type }: Material) => Number(type) === 1
export const isPicture = ({ type }: Material) => Number(type) === 2
export const isVideo = (item: Material) => !isText(item) && !isPicture(item)
