import type { Value } from '@/core'

/** What the user has chosen of the filter, by the server's numbers. */
export interface BillFilter {
  way?: number
  kind?: number
  least?: string
  most?: string
}

/** The fields of a call. What isn't chosen is sent empty. */
export const fieldsOf = ({ way, kind, least, most }: BillFilter): Record<string, Value> => ({
  paymode_type: way ?? '',
  pay_type: kind ?? '',
  min_price: least ?? '',
  max_price: most ?? '',
})
