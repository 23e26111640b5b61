import { earningFields, pictureAddress, yuan, type Reader } from '../goods/records.ts'
import { goodsOf, type MallGoods } from './goods.ts'
import type { Store } from './stores.ts'

export interface Place {
  lng: number
  lat: number
}

const metresPerDegree = 111_320

export function distance(from: Place, to: Place): number {
  const east = (to.lng - from.lng) * Math.cos((to.lat * Math.PI) / 180)
  return Math.round(Math.hypot(east, to.lat - from.lat) * metresPerDegree)
}

const distanceField = (store: Store, from?: Place) => (from ? { distance: distance(from, store) } : {})

const promotionFields = (promotion: { from: number; off: number } | undefined) =>
  promotion?.off ? { least_price: yuan(promotion.from).toFixed(2), offset_price: yuan(promotion.off).toFixed(2) } : {}

/** Goods of the mall or of a local shop, as lists show them. */
export const mallCard = (reader: Reader, goods: MallGoods, from?: Place) => ({
  goods_id: goods.id,
  shop_type: goods.letter,
  store_id: goods.store.id,
  sellerNick: goods.store.name,
  title: goods.title,
  info: goods.info,
  img: pictureAddress(reader, goods.pictures[0]),
  price: yuan(goods.listPrice),
  discount_price: yuan(goods.price),
  ...earningFields(reader, { paid: goods.price, rate: goods.rate }),
  volume: goods.volume,
  score: goods.score.toFixed(1),
  stock: goods.stock,
  coupon: goods.coupon ? 1 : 0,
  ...promotionFields(goods.coupon),
  is_postage: goods.postage ? 0 : 1,
  postage: yuan(goods.postage).toFixed(2),
  ...(goods.letter === 'O' && {
    address: goods.store.address,
    delivery_time: goods.store.delivery,
    ...distanceField(goods.store, from),
  }),
})

const goodsOnStoreCards = 5

/** A shop, as lists show it. */
export const storeCard = (reader: Reader, store: Store, from?: Place) => ({
  id: store.id,
  shop_name: store.name,
  shop_logo: pictureAddress(reader, store.logo),
  shop_type: store.line,
  score: store.score.toFixed(1),
  volume: store.volume,
  address: store.address,
  lng: String(store.lng),
  lat: String(store.lat),
  delivery_time: store.delivery,
  business_hours: store.hours,
  mobile: store.mobile,
  ...promotionFields(store.promotion),
  ...distanceField(store, from),
  list: goodsOf(store.kind === 'mall' ? 'Z' : 'O')
    .filter((goods) => goods.store === store)
    .slice(0, goodsOnStoreCards)
    .map((goods) => ({
      id: goods.id,
      image: pictureAddress(reader, goods.pictures[0]),
      title: goods.title,
      discount_price: yuan(goods.price),
    })),
})
