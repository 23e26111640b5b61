import * as icons from '@icons'
import { parseJson } from '@/engine/page'
import type { Value } from '@/core'

/** A store's customer service: its account at the chat service, and its QQ number. */
export interface StoreContacts {
  app_key?: string
  service_id?: Value
  qq?: Value
  /** Which of the two the store has switched on, as JSON: `{"mq_service":"1","qq_service":"0"}`. */
  service_type?: string
}

export interface StoreRecord extends StoreContacts {
  id?: Value
  shop_name?: string
  shop_logo?: string
  /** The background picture of the store's page. */
  shop_bg?: string
  score?: Value
  /** The number of sold pieces. */
  volume?: Value
  announcement?: string
  /** The kind of shop, as a word. */
  shop_type?: string
  /** The store's coupon applies to orders of at least this amount. */
  least_price?: Value
  /** What the coupon takes off. */
  offset_price?: Value
  /** Hours such as "9:00 - 20:00". Empty if the store doesn't deliver. */
  delivery_time?: Value
  /** Hours such as "9:00 - 20:00". Empty if the store is always open. */
  business_hours?: string
  address?: string
  /** In the system of the map service (BD-09), like `lat`. */
  lng?: Value
  lat?: Value
  mobile?: string
  /** Pictures of the store. */
  image?: string[]
  /** The store's promises, as JSON (`Standard`). */
  standard?: string
}

interface Pledge {
  key: string
  /** The short text for goods pages. */
  name: string
  icon: string
  text: string
}

/** The promises of stores in the mall, in the order in which they are shown. */
const pledges: Pledge[] = [
  {
    key: 'free_delivery',
    name: '全场包邮',
    icon: icons.truck,
    text: '全场商品，包邮直送（部分偏远地区，具体请见支付页面说明）',
  },
  { key: 'price_protection', name: '平台保价', icon: icons.shield, text: '商家承诺商品均为消费最低的价格' },
  { key: 'genuine_guarantee', name: '正品保证', icon: icons.verified, text: '商家承诺商品均为正品' },
  { key: 'delivery', name: '24小时发货', icon: icons.clock, text: '付款后，商家将在24小时内为您发货' },
]

/** A store's promises by their `key`. A number above 0 means that the store makes the promise. */
export type Standard = Record<string, Value>

export const standardOf = ({ standard }: StoreRecord): Standard => parseJson<Standard>(standard ?? '') ?? {}

export const pledgesIn = (standard: Standard) => pledges.filter(({ key }) => Number(standard[key]) > 0)

const localPromises = { appointment: '无需预约', wifi: '提供wifi', return_goods: '随时退' }

/** The promises of a local shop, as short texts. */
export function localPromisesOf(store: Pick<StoreRecord, 'standard'>): string[] {
  const standard = standardOf(store)
  return Object.entries(localPromises).flatMap(([key, name]) => (Number(standard[key]) > 0 ? name : []))
}
