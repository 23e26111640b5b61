import * as icons from '@icons'
import { parseJson } from '@/engine/page'
import type { Value } from '@/core'

/** How a store can be reached: its account at the customer-service chat, and its QQ number. */
export interface StoreContacts {
  app_key?: string
  service_id?: Value
  qq?: Value
  /** Which of the two it offers, as JSON text: `{"mq_service":"1","qq_service":"0"}`. */
  service_type?: string
}

export interface StoreRecord extends StoreContacts {
  id?: Value
  shop_name?: string
  shop_logo?: string
  /** The picture behind it all. */
  shop_bg?: string
  score?: Value
  /** How many goods it has sold. */
  volume?: Value
  announcement?: string
  /** What it sells, in a word. */
  shop_type?: string
  /** Spend at least this much, and this much is taken off. */
  least_price?: Value
  offset_price?: Value
  /** When it delivers, such as "9:00 - 20:00", and when it is open; empty for never and for always. */
  delivery_time?: Value
  business_hours?: string
  /** Where it is, in the coordinates of the map service (BD-09). */
  address?: string
  lng?: Value
  lat?: Value
  mobile?: string
  /** What the merchant shows of it. */
  image?: string[]
  /** The promises that it makes, as JSON text. */
  standard?: string
}

interface Pledge {
  key: string
  /** In a word. */
  name: string
  icon: string
  text: string
}

/** What stores promise, in the order in which it is told. */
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

/** The promises of a store, each a number above 0 in what the server has of them. */
export type Standard = Record<string, Value>

export const standardOf = ({ standard }: StoreRecord): Standard => parseJson<Standard>(standard ?? '') ?? {}

export const pledgesIn = (standard: Standard) => pledges.filter(({ key }) => Number(standard[key]) > 0)

const localPromises = { appointment: '无需预约', wifi: '提供wifi', return_goods: '随时退' }

/** What a shop nearby promises, in a word each. */
export function localPromisesOf(store: Pick<StoreRecord, 'standard'>): string[] {
  const standard = standardOf(store)
  return Object.entries(localPromises).flatMap(([key, name]) => (Number(standard[key]) > 0 ? name : []))
}
