import { parseJson } from '@/engine/page'
import type { Value } from '@/core'

/** A message to a merchant about an order. */
export interface SaleMessage {
  create_time: Value
  title: string
  /** Lines end with CR and LF. */
  content: string
  /** The order, as JSON. */
  extra: string
}

/** The server's names for the lists of messages, by the ids of their kinds. */
export const listNames: Partial<Record<string, string>> = { 5: 'mall', 6: 'o2o', 7: 'down' }

interface Order {
  orderType?: string
  orderid?: Value
  /** 1: the buyer picks the goods up. */
  is_goshop?: Value
}

/**
 * The order of a message. Only orders of the mall have an id, as they have a page. `isVisit`: the buyer comes to the
 * local shop.
 */
export function orderIn({ extra }: SaleMessage): { id?: Value; isVisit?: boolean } {
  const { orderType, orderid, is_goshop } = parseJson<Order>(extra) ?? {}
  if (orderType === 'mall') return { id: orderid }
  return { isVisit: orderType === 'o2o' && Number(is_goshop) === 1 }
}
