import type { Value } from '@/core'

/** What somebody asks who has the user change a single value. */
export interface ValueQuestion {
  title?: string
  /** The endpoint that takes the value. */
  url: string
  /** The name of the value there. */
  type?: string
  /** `input` for one line; otherwise there is room for several. */
  import?: string
  value?: Value
  valueType?: keyof typeof rules
  /** How many signs it may have. */
  valueLength?: number
  /** 1: it belongs to a merchant's store, which `shoptype` and `id` name. */
  matter?: Value
  shoptype?: string
  id?: Value
}

/** What a text may be while it is typed. */
const rules = {
  percent: /^(0|[1-9]\d?|100|\d\d?\.\d{0,2}|100\.00?)$/,
  /** A name without signs that people mix up. */
  specificSymbol: /^[\w\u4e00-\u9fa5]+$/,
  positiveInteger: /^\d*$/,
}

/** The text, or nothing of it when something in it doesn't belong there. Whoever begins with the point wants less than one. */
export function allowed(typed: string, { valueType }: Pick<ValueQuestion, 'valueType'>): string {
  const text = valueType === 'percent' ? typed.replace(/^\./, '0.') : typed
  return !valueType || !rules[valueType] || rules[valueType].test(text) ? text : ''
}

export const toFields = ({ matter, shoptype, id, type }: ValueQuestion, value: string) =>
  Number(matter) === 1 ? { shoptype, id, type, list: value, edit: 1 } : { value, type }
