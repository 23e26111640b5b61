import type { CSSProperties } from 'vue'
import type { Value } from '@/core'

export type Corner = 'topl' | 'topr' | 'bottomr' | 'bottoml'

type Button = 'rate' | 'share'

/** How the operator wants the two buttons below goods to look. Lengths are hundredths of a rem. */
export type BarDesign = {
  /** Between the two. */
  margin?: Value
} & { [colour in `${Button}${'bg_colorl' | 'bg_colorr' | 'color'}`]?: string } & {
  [radius in `${Button}radius`]?: Partial<Record<Corner, Value>>
}

/** A length of a design, or nothing where it tells none. */
export const length = (value: Value | undefined) =>
  value === undefined || value === '' ? undefined : `${Number(value) / 100}rem`

export function buttonLook(design: BarDesign, button: Button): CSSProperties {
  const from = design[`${button}bg_colorl`]
  const to = design[`${button}bg_colorr`] ?? from
  const corners = design[`${button}radius`]
  const radius =
    corners && [corners.topl, corners.topr, corners.bottomr, corners.bottoml].map((one) => length(one) ?? 0)
  return {
    background: from && `linear-gradient(90deg, ${from}, ${to})`,
    borderRadius: radius?.join(' '),
    color: design[`${button}color`],
  }
}
