import type { Value } from '@/core'

/** What there is to choose, such as a colour: its name, followed by its values. */
export type VariantGroup = string[]

export interface VariantRecord {
  /** One value for each group, in their order. */
  attr: string[]
  price: Value
  stock: Value
}

/** The variant that was chosen; nothing while a group is open, or when there is no such combination. */
export const variantOf = (variants: VariantRecord[], chosen: string[]): VariantRecord | undefined =>
  variants.find(({ attr }) => attr.length === chosen.length && attr.every((value, place) => value === chosen[place]))

/** A choice in words, as orders keep it: `颜色:红;尺码:L;`. The groups that were tapped come first, in that order. */
export function inWords(groups: VariantGroup[], chosen: string[], tapped: number[] = []): string {
  const order = [...new Set([...tapped, ...groups.keys()])]
  return order.map((place) => (chosen[place] ? `${groups[place][0]}:${chosen[place]};` : '')).join('')
}
