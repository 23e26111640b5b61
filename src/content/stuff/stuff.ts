import type { Value } from '@/core'
import type { TaobaoGoods } from '../goods'

/** A message about goods. `type` 1 is a text, 2 is a picture, any other value is a video. */
export interface Material {
  type: Value
  /** The text with its markup, or the address of the picture. */
  content?: string
  /** The address of the video. */
  url_content?: string
}

export interface GoodStuff extends TaobaoGoods {
  /** The number of users who have taken the coupon. It is shown as the number of viewers. */
  coupon_receive?: Value
  liveMaterial?: Material[]
}

export const isText = ({ type }: Material) => Number(type) === 1
export const isPicture = ({ type }: Material) => Number(type) === 2
export const isVideo = (item: Material) => !isText(item) && !isPicture(item)
