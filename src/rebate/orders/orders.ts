import type { AffiliateOrderRecord } from '@/orders'

/** An order that a rebate shop has reported. */
export interface RebateOrder extends AffiliateOrderRecord {
  /** The shop of the order. */
  adzone_name?: string
}

export interface OrderLine {
  title: string
  total_num: number
  order_price: number
}

/** The storage key of the filter for these orders, and the event that tells of its changes. */
export const ordersFilter = { key: 'rebateOrderScreening', news: 'rebateOrderFiltrate' } as const

/** The texts and the looks of the order states. Other states have no badge. */
export const badges: Partial<Record<string, { text: string; look: 'paid' | 'settled' | 'over' }>> = {
  已付款: { text: '已付款', look: 'paid' },
  已结算: { text: '已结算', look: 'settled' },
  已失效: { text: '已失效', look: 'over' },
  退款售后: { text: '退款/售后', look: 'over' },
}
