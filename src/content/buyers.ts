import { ref } from 'vue'
import { askQuietly, type Value } from '@/core'
import type { BuyerNotice } from '@/goods'

/** Somebody who just bought something or took a coupon, wherever in the app. */
export interface Buyer extends BuyerNotice {
  goods_id?: Value
  /** What it was about, in a few characters. */
  title?: string
}

/** Asks once who bought of late. `undefined` until the server has answered; a quiet hour gives an empty list. */
export function useBuyers() {
  const buyers = ref<Buyer[]>()
  void askQuietly<Buyer[]>('goods_details/fictitiousCoupon').then((news) => (buyers.value = news))
  return buyers
}
