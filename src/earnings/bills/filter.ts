import type { Value } from '@/core'

/** The user's choices in the filter. `way` and `kind` are the server's numbers. */
export interface BillFilter {
  way?: number
  kind?: number
  least?: string
  most?: string
}

/** Converts a filter to the fields of a call. Choices that the user hasn't made are sent as empty texts. */
export const fieldsOf = ({ way, kind, least, most }: BillFilter): Record<string, Value> => ({
  paymode_type: way ?? '',
  pay_type: kind ?? '',
  min_price: least ?? '',
  max_price: most ?? '',
})
