import { pelDoisNullVux, type GoodsRecord, type Value } from '@/core'
import { ImgPathFormat } from '@/kit'

/** The parameters of a page about goods: the record of the tapped card, the platform, and the id of the goods there. */
export interface GoodsCard extends GoodsRecord {
  type: string
  id: Value
  intro?: string
  /** The task of the task centre that is done by opening the page. */
  task?: string
}

/** All that the server knows of the goods. */
export interface GoodsDetails extends GoodsRecord {
  images?: string[]
  intro?: string
  start_time?: Value
  end_time?: Value
  sellerId?: Value
  shopLogo?: string
  dsrScore?: Value
  serviceScore?: Value
  shipScore?: Value
  video?: string
  /** Some platforms send the addresses as `{ path }`. */
  detail_img?: (string | { path: string })[]
  price_trend?: Trend
  /** Not empty: the platform compares prices, so the user's own order may earn no commission. */
  is_bijia?: Value
  isFavorite?: Value
  goods_url?: string
  coupon_url?: string
}

/** The recent prices of the goods, the oldest first. Dates are written like 2-14. */
interface Trend {
  dates: string[]
  prices: Value[]
}

/** These fields keep the values that the list has shown, so that they don't change while the user reads them. */
const shownOnCard = ['intro', 'volume', 'coupon_price', 'price', 'discount_price', 'title'] as const

/** The details that the card of the goods already contains. */
export const fromCard = (card: GoodsCard): GoodsDetails => ({
  ...card,
  images: typeof card.img === 'string' && card.img ? [card.img] : [],
})

export function complete(shown: GoodsDetails, reply: GoodsDetails): GoodsDetails {
  const kept = shownOnCard.filter((field) => !pelDoisNullVux(shown[field])).map((field) => [field, shown[field]])
  const images = [...new Set([...(shown.images ?? []), ...(reply.images ?? [])])]
  return { ...reply, ...Object.fromEntries(kept), images }
}

/** The pictures in full size: platforms add the size of a thumbnail to their addresses. */
export const picturesOf = ({ images = [] }: GoodsDetails) =>
  images.map((address) => ImgPathFormat(address.replace(/jpg_.*$/, 'jpg')))
