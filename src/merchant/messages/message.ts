import { parseJson } from '@/engine/page'
import type { Value } from '@/core'

/** Something that the server tells a merchant about an order. */
export interface SaleMessage {
  create_time: Value
  title: string
  /** Lines end as in old letters, with CR and LF. */
  content: string
  /** The order, as a JSON text. */
  extra: string
}

/** The words for the lists of messages, by the numbers of their categories. */
export const listWords: Partial<Record<string, string>> = { 5: 'mall', 6: 'o2o', 7: 'down' }

interface Order {
  orderType?: string
  orderid?: Value
  /** 1: the buyer comes for it. */
  is_goshop?: Value
}

/** What follows from a message: an order to look at, or somebody who comes to the shop. */
export function orderIn({ extra }: SaleMessage): { id?: Value; isVisit?: boolean } {
  const { orderType, orderid, is_goshop } = parseJson<Order>(extra) ?? {}
  if (orderType === 'mall') return { id: orderid }
  return { isVisit: orderType === 'o2o' && Number(is_goshop) === 1 }
}
