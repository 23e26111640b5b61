import { ref } from 'vue'
import { askQuietly, type Value } from '@/core'
import type { BuyerNotice } from '@/goods'

/** A user who has just bought something or taken a coupon, anywhere in the app. */
export interface Buyer extends BuyerNotice {
  goods_id?: Value
  /** A short title of the goods. */
  title?: string
}

/** Loads the latest buyers once. `undefined` until the server has answered. */
export function useBuyers() {
  const buyers = ref<Buyer[]>()
  void askQuietly<Buyer[]>('goods_details/fictitiousCoupon').then((news) => (buyers.value = news))
  return buyers
}
