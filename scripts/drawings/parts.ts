import { readFileSync } from 'node:fs'
import { cutOut } from '../../backoffice/drawing/illustrations.ts'

/** The colours of all drawings. */
export const colors = {
  accent: '#ff454d',
  accentEnd: '#ff7a3d',
  accentSoft: '#ffeeee',
  gold: '#ffb702',
  good: '#1fbf75',
  bad: '#ff6b6b',
  ink: '#333',
  inkMid: '#666',
  inkPale: '#999',
  bone: '#f2f3f5',
  boneDark: '#e3e6ea',
}

/** The size of a drawing in pixels, and its SVG content. */
export interface Drawing {
  width: number
  height: number
  content: string
}

/** Drawings by their path below assets/image. */
export type Drawings = Record<string, Drawing>

export const square = (size: number, content: string): Drawing => ({ width: size, height: size, content })

/** An illustration with its middle at a point. */
export async function object(name: string, x: number, y: number, size: number, turn = 0) {
  const cut = await cutOut(name, Math.round(size))
  if (!cut) throw new Error(`The set has no illustration "${name}"`)
  const { picture, width, height } = cut
  return `<image x="${x - width / 2}" y="${y - height / 2}" width="${width}" height="${height}"
    transform="rotate(${turn} ${x} ${y})" href="data:image/png;base64,${picture.toString('base64')}"/>`
}

const { icons } = JSON.parse(
  readFileSync(new URL('../../node_modules/@iconify-json/ri/icons.json', import.meta.url), 'utf8'),
) as { icons: Record<string, { body: string }> }

/** An icon of the set that the icon font is made from, with its middle at a point. */
export const glyph = (name: string, x: number, y: number, size: number, color: string) =>
  `<g color="${color}" transform="translate(${x - size / 2} ${y - size / 2}) scale(${size / 24})">${icons[name].body}</g>`

/** A gradient from the upper left to the lower right. */
export const gradient = (id: string, from: string, to: string) =>
  `<linearGradient id="${id}" x2="1" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`

/** The soft shadow below an object at a point. */
export const shadow = (x: number, y: number, width: number, height = width * 0.09) =>
  `<radialGradient id="shadow"><stop stop-color="#8b93a7" stop-opacity=".42"/><stop offset="1" stop-color="#8b93a7" stop-opacity="0"/></radialGradient>
   <ellipse cx="${x}" cy="${y}" rx="${width / 2}" ry="${height / 2}" fill="url(#shadow)"/>`
