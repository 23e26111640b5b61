import { pelDoisNullVux, type GoodsRecord, type Value } from '@/core'
import { ImgPathFormat } from '@/kit'

/** What a page about goods is opened with: the card that was tapped, the platform and the goods' id there. */
export interface GoodsCard extends GoodsRecord {
  type: string
  id: Value
  intro?: string
  /** A task of the task centre that opening the page fulfils. */
  task?: string
}

/** Goods as the server tells them in full. */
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
  /** Some platforms wrap their addresses. */
  detail_img?: (string | { path: string })[]
  price_trend?: Trend
  /** The user's own order may earn nothing, because the platform compares prices. */
  is_bijia?: Value
  isFavorite?: Value
  goods_url?: string
  coupon_url?: string
}

/** What the goods cost of late, oldest first. Dates are written as 2-14. */
interface Trend {
  dates: string[]
  prices: Value[]
}

/** These stay as the list showed them, so that nothing changes under the user's eyes. */
const shownOnCard = ['intro', 'volume', 'coupon_price', 'price', 'discount_price', 'title'] as const

/** The goods as far as their card tells. */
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
