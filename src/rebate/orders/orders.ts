import type { AffiliateOrderRecord } from '@/orders'

/** An order that a rebate shop reported. */
export interface RebateOrder extends AffiliateOrderRecord {
  /** Where it was placed. */
  adzone_name?: string
}

export interface OrderLine {
  title: string
  total_num: number
  order_price: number
}

/** Where the filter of these orders is kept, and the news that it has changed. */
export const ordersFilter = { key: 'rebateOrderScreening', news: 'rebateOrderFiltrate' } as const

/** How the states read that an order may have, and how they look; others have no badge. */
export const badges: Partial<Record<string, { text: string; look: 'paid' | 'settled' | 'over' }>> = {
  已付款: { text: '已付款', look: 'paid' },
  已结算: { text: '已结算', look: 'settled' },
  已失效: { text: '已失效', look: 'over' },
  退款售后: { text: '退款/售后', look: 'over' },
}
