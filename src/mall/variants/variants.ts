import type { Value } from '@/core'

/** A group of variants, such as colours: its name, followed by its values. */
export type VariantGroup = string[]

export interface VariantRecord {
  /** The value of each group. */
  attr: string[]
  price: Value
  stock: Value
}

/** The variant with these values. `undefined` if a group has no value yet, or if there is no such variant. */
export const variantOf = (variants: VariantRecord[], chosen: string[]): VariantRecord | undefined =>
  variants.find(({ attr }) => attr.length === chosen.length && attr.every((value, index) => value === chosen[index]))

/**
 * A choice as the text that orders store: `颜色:红;尺码:L;`. The groups that the user has tapped come first, in the order of
 * the taps.
 */
export function inWords(groups: VariantGroup[], chosen: string[], tapped: number[] = []): string {
  const order = [...new Set([...tapped, ...groups.keys()])]
  return order.map((index) => (chosen[index] ? `${groups[index][0]}:${chosen[index]};` : '')).join('')
}
