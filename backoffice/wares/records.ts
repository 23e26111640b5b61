import { levels } from '../accounts/levels.ts'
import { allUsers } from '../accounts/users.ts'
import { absolute, frontAddress } from '../core/addresses.ts'
import { earningFields, pictureAddress, type Reader } from '../goods/records.ts'
import { price, yuan } from '../money.ts'
import { goodsIn, soldBy } from './shelves.ts'
import { bestCoupon } from './coupon-book.ts'
import type { MallGoods } from './goods.ts'
import type { Coupon } from '../trade/state.ts'
import type { Office } from '../office.ts'
import { soldOf } from './stock.ts'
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

const couponFields = (coupon: Coupon | undefined) =>
  coupon ? { least_price: price(coupon.from), offset_price: price(coupon.off) } : {}

/** The user who gets the reply, this server's address, and the office. */
export type Guest = Reader & { office: Office }

/** Goods of the mall or of a local shop, as lists show them. */
export const mallCard = (reader: Guest, goods: MallGoods, from?: Place) => ({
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
  volume: soldOf(reader.office, goods),
  score: goods.score.toFixed(1),
  coupon: bestCoupon(reader.office, goods.store, goods) ? 1 : 0,
  ...couponFields(bestCoupon(reader.office, goods.store, goods)),
  is_postage: goods.postage.fee ? 0 : 1,
  postage: price(goods.postage.fee),
  ...(goods.grants && { buy_upgrade: levels[goods.grants].name }),
  ...(goods.letter === 'O' && {
    address: goods.store.address,
    delivery_time: goods.store.delivery,
    ...distanceField(goods.store, from),
  }),
})

/** The public fields of a shop. */
const storeFacts = (reader: Guest, store: Store) => ({
  id: store.id,
  shop_name: store.name,
  shop_logo: pictureAddress(reader, store.logo),
  shop_type: store.line,
  score: store.score.toFixed(1),
  volume: soldBy(reader.office, store),
  address: store.address,
  lng: String(store.lng),
  lat: String(store.lat),
  delivery_time: store.delivery,
  business_hours: store.hours,
  mobile: store.mobile,
  ...couponFields(bestCoupon(reader.office, store)),
})

/** The name of a shop without its street. */
const signOf = ({ name }: Store) => name.split('（')[0]

const goodsOnStoreCards = 5

/** A shop, as lists show it. */
export const storeCard = (reader: Guest, store: Store, from?: Place) => ({
  ...storeFacts(reader, store),
  ...distanceField(store, from),
  list: goodsIn(reader.office, store)
    .slice(0, goodsOnStoreCards)
    .map((goods) => ({
      id: goods.id,
      image: pictureAddress(reader, goods.pictures[0]),
      // The card shows the shop's name already.
      title: goods.title.replace(signOf(store), '').trim(),
      discount_price: yuan(goods.price),
    })),
})

/**
 * Leaves out promises that a shop doesn't keep: free delivery if some goods cost postage, and delivery within a day if a
 * merchant sends the goods, who has two days.
 */
function promisesOf(office: Office, store: Store) {
  const checks: Partial<Record<string, () => boolean>> = {
    free_delivery: () => goodsIn(office, store).every(({ postage }) => !postage.fee),
    delivery: () => !allUsers(office).some(({ merchant }) => merchant?.mallStoreId === store.id),
  }
  return store.promises.filter((promise) => checks[promise]?.() ?? true)
}

/** The app reads promises and contacts from JSON texts in which "1" means yes. */
const switches = (names: string[]) => JSON.stringify(Object.fromEntries(names.map((name) => [name, '1'])))

/** The picture behind the name of a shop: the merchant's own, the drawn front of a local shop, or the logo. */
const ground = (reader: Reader, store: Store) =>
  store.ground
    ? absolute(reader.siteUrl, store.ground)
    : store.kind === 'o2o'
      ? absolute(reader.siteUrl, frontAddress({ name: signOf(store), emoji: store.logo.icon, hue: store.logo.hue }))
      : `${pictureAddress(reader, store.logo)}?w=750`

/** A shop, as its own pages and those of its goods show it. */
export const storeRecord = (reader: Guest, store: Store) => ({
  ...storeFacts(reader, store),
  shop_bg: ground(reader, store),
  announcement: store.announcement,
  image: [
    ...(store.kind === 'o2o' ? [ground(reader, store)] : []),
    ...goodsIn(reader.office, store).map(({ pictures }) => pictureAddress(reader, pictures[0])),
  ].slice(0, 3),
  standard: switches(promisesOf(reader.office, store)),
  service_type: JSON.stringify({ qq_service: store.qq ? '1' : '0', mq_service: store.chat.key ? '1' : '0' }),
  app_key: store.chat.key,
  service_id: store.chat.agent,
  qq: store.qq,
})
