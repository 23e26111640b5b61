import type { StyleValue } from 'vue'
import { ImgPathFormat } from '@/kit'
import { isOn, type Value } from '@/core'
import type { Corner, Module } from './module'

/** A size in a design, which is in hundredths of a rem. Missing sizes are 0. */
export const rem = (size: Value | undefined) => `${(Number(size) || 0) / 100}rem`

/** A picture of a design as a CSS background. */
export const ground = (address: string) => `url(${JSON.stringify(ImgPathFormat(address))})`

/** The first banner of a home page. It is transparent, as the background of the header continues behind it. */
const isFirstBanner = ({ moduleName }: Module, position: number) => moduleName === 'LunboImg' && position === 1

/** The space around a module and its background. */
export function outerBox(module: Module, position: number, routetype?: string): StyleValue {
  const { margin_top, margin_bottom, backgroundimg, out_background } = module.public
  const picture = backgroundimg && `${ground(backgroundimg)} center / 100% 100% no-repeat`
  const isTransparent = routetype === 'root' && isFirstBanner(module, position)
  return {
    paddingTop: rem(margin_top),
    paddingBottom: rem(margin_bottom),
    background: isTransparent ? undefined : picture || out_background || '#f7f7f7',
  }
}

const corners: Corner[] = ['topl', 'topr', 'bottomr', 'bottoml']

/**
 * The padding, the background and the corners of a module. The page sets the radius of the corners in `--card-corner`.
 */
export function innerBox(module: Module, position: number): StyleValue {
  const { padding_top, padding_bottom, in_background, cardType, radius } = module.public
  return {
    paddingTop: rem(padding_top),
    paddingBottom: rem(padding_bottom),
    background: isFirstBanner(module, position) ? undefined : in_background,
    borderRadius: isOn(cardType)
      ? corners.map((corner) => (radius?.includes(corner) ? 'var(--card-corner)' : 0)).join(' ')
      : undefined,
  }
}
