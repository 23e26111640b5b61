import type { Value } from '@/core'

/** The parameters of the page on which the user changes a single value. */
export interface ValueQuestion {
  title?: string
  /** The endpoint that saves the value. */
  url: string
  /** The name of the value at the endpoint. */
  type?: string
  /** `input`: the field has one line. Otherwise it has several. */
  import?: string
  value?: Value
  valueType?: keyof typeof rules
  /** The highest number of characters. */
  valueLength?: number
  /** 1: the value belongs to a merchant's store, which `shoptype` and `id` identify. */
  matter?: Value
  shoptype?: string
  id?: Value
}

/** The patterns that a text has to match while the user types it. */
const rules = {
  percent: /^(0|[1-9]\d?|100|\d\d?\.\d{0,2}|100\.00?)$/,
  /** Only letters, digits, underscores and Chinese characters. */
  specificSymbol: /^[\w\u4e00-\u9fa5]+$/,
  positiveInteger: /^\d*$/,
}

/**
 * Returns the text, or an empty one if it doesn't match the pattern. A percentage that begins with a point gets a zero
 * before it.
 */
export function allowed(typed: string, { valueType }: Pick<ValueQuestion, 'valueType'>): string {
  const text = valueType === 'percent' ? typed.replace(/^\./, '0.') : typed
  return !valueType || !rules[valueType] || rules[valueType].test(text) ? text : ''
}

export const toFields = ({ matter, shoptype, id, type }: ValueQuestion, value: string) =>
  Number(matter) === 1 ? { shoptype, id, type, list: value, edit: 1 } : { value, type }
