import type { CSSProperties } from 'vue'
import type { Value } from '@/core'

export type Corner = 'topl' | 'topr' | 'bottomr' | 'bottoml'

type Button = 'rate' | 'share'

/** The look of the two buttons below goods, as the operator has designed it. Lengths are hundredths of a rem. */
export type BarDesign = {
  /** The space between the two buttons. */
  margin?: Value
} & { [colour in `${Button}${'bg_colorl' | 'bg_colorr' | 'color'}`]?: string } & {
  [radius in `${Button}radius`]?: Partial<Record<Corner, Value>>
}

/** Turns a length of a page design into CSS. It is `undefined` where the design has none. */
export const toRem = (value: Value | undefined) =>
  value === undefined || value === '' ? undefined : `${Number(value) / 100}rem`

export function buttonLook(design: BarDesign, button: Button): CSSProperties {
  const from = design[`${button}bg_colorl`]
  const to = design[`${button}bg_colorr`] ?? from
  const corners = design[`${button}radius`]
  const radius = corners && [corners.topl, corners.topr, corners.bottomr, corners.bottoml].map((one) => toRem(one) ?? 0)
  return {
    background: from && `linear-gradient(90deg, ${from}, ${to})`,
    borderRadius: radius?.join(' '),
    color: design[`${button}color`],
  }
}
