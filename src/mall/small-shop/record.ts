import type { Value } from '@/core'

/** Where the goods of a small shop come from: the operator's mall or a local shop. */
export type ShopSource = 'mall' | 'o2o'

/** The user's small shop. The form sends the whole record back, with the fields that aren't listed here. */
export interface SmallShopRecord {
  /** `undefined` until there is a shop. */
  id?: Value
  shop_name?: string
  /** The notice for the customers. */
  content?: string
  img?: string
  total_order_num?: Value
  total_order_price?: Value
  fans_num?: Value
}

/** Goods in a small shop. Amounts are in yuan. */
export interface SmallShopGoodsRecord {
  /** The id of the goods in the small shop. */
  id: Value
  /** The id of the goods themselves. */
  gid: Value
  type: ShopSource
  title: string
  img: string
  /** When the goods were added to the shop, in Unix seconds. */
  create_time: Value
  commission: Value
  /** The price without the markup. */
  discount_price: Value
  /** The markup in yuan. */
  add_price: Value
  /** The markup in per cent. */
  dian_bai: Value
  /** The price in the small shop. */
  dian_price: Value
  /** 1: the goods can't be bought any more. */
  isFailure: Value
  /** 1: on sale. 2: off the shelf. */
  status: Value
}
