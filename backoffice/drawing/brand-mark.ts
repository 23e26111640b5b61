import sharp from 'sharp'
import { cached } from './cache.ts'
import { svg, text } from './svg.ts'

export interface BrandMark {
  name: string
  /** The year in which the brand was founded. Some layouts show it. */
  since: string
  hue: number
}

const side = 300
const middle = side / 2

/** The emblems. Each is 100 units wide, with its middle at 0, 0. */
const emblems = [
  // Petals
  [0, 72, 144, 216, 288]
    .map((turn) => `<path d="M0 -4C-20 -20-16 -44 0 -50C16 -44 20 -20 0 -4Z" transform="rotate(${turn})"/>`)
    .join(''),
  // Two peaks over the water
  '<path d="M-50 28L-14 -36L8 4L20 -16L50 28Z"/><path d="M-34 40h68" stroke="currentColor" stroke-width="7" stroke-linecap="round"/>',
  // A leaf
  '<path d="M-38 38C-46 -14-10 -46 44 -44C46 8 14 44-30 32L10 -12L-38 38Z"/>',
  // Rising sun
  '<path d="M-36 20a36 36 0 0 1 72 0Z"/><path d="M-50 34h100M0 -32v-14M-34 -18l-10-10M34 -18l10-10" stroke="currentColor" stroke-width="7" stroke-linecap="round"/>',
  // A drop with a light in it
  '<path d="M0 -50C16 -22 36 -4 36 16A36 36 0 0 1 -36 16C-36 -4-16 -22 0 -50Z"/><path d="M-18 16a18 18 0 0 0 18 18" fill="none" stroke="#fff" stroke-opacity=".55" stroke-width="6" stroke-linecap="round"/>',
  // A star of four points and a small one
  '<path d="M-8 -46C-4 -12 4 -4 38 0C4 4-4 12-8 46C-12 12-20 4-50 0C-20 -4-12 -12-8 -46Z"/><path d="M36 -46c2 12 4 14 14 16c-10 2-12 4-14 16c-2-12-4-14-14-16c10-2 12-4 14-16Z"/>',
  // Waves
  [-26, 0, 26]
    .map(
      (y) =>
        `<path d="M-46 ${y}c12-16 22-16 31 0s19 16 31 0s22-16 30 0" fill="none" stroke="currentColor" stroke-width="10" stroke-linecap="round"/>`,
    )
    .join(''),
  // A knot of two rings
  '<g fill="none" stroke="currentColor" stroke-width="11"><circle cx="-17" r="28"/><circle cx="17" r="28"/></g>',
]

const emblem = (drawing: string, x: number, y: number, size: number, color: string) =>
  `<g transform="translate(${x} ${y}) scale(${size / 100})" fill="${color}" color="${color}">${drawing}</g>`

const serif = 'Noto Serif CJK SC, Songti SC, serif'

interface Parts extends BrandMark {
  drawing: string
  ink: string
}

/** The layouts of name and emblem. */
const layouts: ((parts: Parts) => string)[] = [
  // The emblem above the name, on white
  ({ name, drawing, ink }) => `<rect width="${side}" height="${side}" fill="#fff"/>
    ${emblem(drawing, middle, 112, 118, ink)}
    ${text(middle, 240, name, { size: 56, bold: true, color: ink, anchor: 'middle', within: 250 })}`,
  // White on the brand's colour
  ({ name, drawing, ink }) => `<rect width="${side}" height="${side}" fill="${ink}"/>
    ${emblem(drawing, middle, 112, 112, '#fff')}
    ${text(middle, 238, name, { size: 54, bold: true, color: '#fff', anchor: 'middle', within: 250 })}`,
  // The name alone between two lines
  ({ name, since, ink }) => `<rect width="${side}" height="${side}" fill="#fff"/>
    <path d="M60 92h180M60 204h180" stroke="${ink}" stroke-width="4"/>
    ${text(middle, 172, name, { size: 72, bold: true, color: ink, anchor: 'middle', within: 240, family: serif })}
    ${text(middle, 244, `SINCE ${since}`, { size: 22, color: ink, anchor: 'middle' })}`,
  // A seal with the name in it
  ({ name, since, ink }) => `<rect width="${side}" height="${side}" fill="#fff"/>
    <circle cx="${middle}" cy="${middle}" r="122" fill="${ink}"/>
    <circle cx="${middle}" cy="${middle}" r="110" fill="none" stroke="#fff" stroke-width="3"/>
    ${text(middle, 168, name, { size: 64, bold: true, color: '#fff', anchor: 'middle', within: 176, family: serif })}
    ${text(middle, 212, since, { size: 22, color: '#fff', anchor: 'middle' })}`,
]

/** The logo of a brand, as WebP. The same name always looks the same. */
export const brandMark = ({ name, since, hue }: BrandMark) =>
  cached({ brand: name, since, hue }, () => {
    const number = [...name].reduce((sum, character) => sum + character.codePointAt(0)!, 0)
    const parts = {
      name,
      since,
      hue,
      ink: `hsl(${hue}, 62%, 34%)`,
      drawing: emblems[number % emblems.length],
    }
    const drawing = layouts[(number >> 3) % layouts.length](parts)
    return sharp(Buffer.from(svg(side, side, drawing)))
      .webp({ quality: 90 })
      .toBuffer()
  })
