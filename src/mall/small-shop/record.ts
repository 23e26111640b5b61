import type { Value } from '@/core'

/** Where resold goods come from: the self-run mall, or a shop nearby. */
export type ShopSource = 'mall' | 'o2o'

/** A shop of the user's own. What else the server tells of it goes back with it when it is saved. */
export interface SmallShopRecord {
  /** Missing until there is a shop. */
  id?: Value
  shop_name?: string
  /** What the owner tells the guests. */
  content?: string
  img?: string
  total_order_num?: Value
  total_order_price?: Value
  fans_num?: Value
}

/** Goods in a small shop. Amounts are yuan. */
export interface SmallShopGoodsRecord {
  /** Their id in the shop, and that of the goods themselves. */
  id: Value
  gid: Value
  type: ShopSource
  title: string
  img: string
  /** Since when they are in the shop, in Unix seconds. */
  create_time: Value
  commission: Value
  /** What the owner pays, what the shop adds to it, also in per cent, and what guests pay. */
  discount_price: Value
  add_price: Value
  dian_bai: Value
  dian_price: Value
  /** 1: nobody can buy them any more. */
  isFailure: Value
  /** 1 on sale, 2 off the shelf. */
  status: Value
}
