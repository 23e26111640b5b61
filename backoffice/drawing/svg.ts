/** An SVG file of this size in pixels. */
export const svg = (width: number, height: number, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${content}</svg>`

/** White light that fades from a point. */
export const glow = (x: number, y: number, radius: number, strength: number) =>
  `<radialGradient id="light"><stop stop-color="#fff" stop-opacity="${strength}"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient>
  <circle cx="${x}" cy="${y}" r="${radius}" fill="url(#light)"/>`

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' }

/** Escapes a text for XML, and removes control characters, which XML doesn't allow. */
export const escaped = (content: string) =>
  content.replace(/\p{C}/gu, '').replace(/[&<>"]/g, (character) => entities[character])

/** The approximate width of a text, in multiples of the font size. */
export const widthOf = (content: string) =>
  [...content].reduce((sum, character) => sum + (character > '\u2e7f' ? 1 : 0.58), 0)

interface TextStyle {
  size: number
  color: string
  bold?: boolean
  anchor?: 'start' | 'middle' | 'end'
  strike?: boolean
  /** The largest width. Longer texts get a smaller font. */
  within?: number
  family?: string
}

const sans = 'Noto Sans CJK SC, PingFang SC, Microsoft YaHei, sans-serif'

/** One line of text. `y` is the baseline. */
export function text(x: number, y: number, content: string, style: TextStyle) {
  const { size, color, bold, anchor = 'start', strike, within = Infinity, family = sans } = style
  const attributes = {
    x,
    y,
    fill: color,
    'font-family': family,
    'font-size': Math.min(size, within / widthOf(content)),
    'font-weight': bold ? 700 : 400,
    'text-anchor': anchor,
    'text-decoration': strike ? 'line-through' : 'none',
  }
  const written = Object.entries(attributes).map(([name, value]) => `${name}="${value}"`)
  return `<text ${written.join(' ')}>${escaped(content)}</text>`
}

/** Breaks a text into at most `most` lines of `width` times the font size. A text that is too long ends in "…". */
export function lines(content: string, width: number, most: number): string[] {
  const result = ['']
  for (const character of content) {
    const line = result.at(-1)!
    if (widthOf(line + character) <= width) result[result.length - 1] += character
    else if (result.length < most) result.push(character)
    else return [...result.slice(0, -1), `${[...line].slice(0, -1).join('')}…`]
  }
  return result
}
