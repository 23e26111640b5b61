import { icons } from '@iconify-json/ri'
import { svg, text, widthOf } from './svg.ts'

const drawings = icons.icons

const isColor = (color: string) => /^[\da-f]{6}$/i.test(color)

/** A line icon in one colour, as SVG; `undefined` for an unknown name. */
export function sign(name: string, color: string) {
  if (!Object.hasOwn(drawings, name) || !isColor(color)) return undefined
  return `<svg xmlns="http://www.w3.org/2000/svg" width="96" height="96" viewBox="0 0 24 24" color="#${color}">${drawings[name].body}</svg>`
}

export interface Lettering {
  content: string
  /** Colours as six hexadecimal digits. */
  color: string
  /** The background colour of a button, at its left end. Without it there is only text. */
  ground?: string
  /** The background colour at the right end. */
  groundEnd?: string
}

/** A heading or a button as a picture, as SVG. Page designs show them. */
export function lettering({ content, color, ground, groundEnd = ground }: Lettering) {
  if (![color, ground ?? color, groundEnd ?? color].every(isColor)) return undefined
  const size = 60
  const width = Math.ceil(widthOf(content) * size)
  if (!ground) return svg(width, 72, text(0, 56, content, { size, color: `#${color}`, bold: true }))
  const button = `<linearGradient id="ground"><stop stop-color="#${ground}"/><stop offset="1" stop-color="#${groundEnd}"/></linearGradient>
    <rect width="1050" height="165" rx="82.5" fill="url(#ground)"/>`
  return svg(1050, 165, button + text(525, 103, content, { size, color: `#${color}`, bold: true, anchor: 'middle' }))
}
