import sharp from 'sharp'
import { cutOut } from './illustrations.ts'
import { cached } from './cache.ts'
import { svg } from './svg.ts'

export interface Backdrop {
  /** The name of the illustration that is repeated on the background. */
  emoji: string
  hue: number
}

const size = { width: 1080, height: 820 }

/** The positions of the illustration: the middle and the width in pixels, and the rotation in degrees. */
const positions = [
  [250, 120, 190, -18],
  [850, 250, 230, 14],
  [60, 430, 170, 22],
]

const rings = [
  [900, 60, 330],
  [120, 380, 260],
  [700, 700, 400],
]

/** The background behind the header and the first banner of a page, as WebP. It fades into the colour of the page. */
export const backdrop = ({ emoji, hue }: Backdrop): Promise<Buffer> =>
  cached({ backdrop: emoji, hue }, async () => {
    const { width, height } = size
    // Yellow and green are brighter than other hues, and white text has to be readable on them.
    const [top, bottom] = hue > 40 && hue < 195 ? [30, 42] : [50, 68]
    const light = rings.map(
      ([x, y, radius]) => `<circle cx="${x}" cy="${y}" r="${radius}" fill="#fff" opacity=".07"/>
        <circle cx="${x}" cy="${y}" r="${radius * 0.72}" fill="#fff" opacity=".06"/>`,
    )
    const ground = `
      <linearGradient id="ground" x2=".4" y2="1">
        <stop stop-color="hsl(${hue}, 72%, ${top}%)"/><stop offset="1" stop-color="hsl(${hue + 28}, 80%, ${bottom}%)"/>
      </linearGradient>
      <rect width="${width}" height="${height}" fill="url(#ground)"/>${light.join('')}`
    const end = `
      <linearGradient id="end" x2="0" y2="1"><stop offset=".72"/><stop offset="1" stop-opacity="0"/></linearGradient>
      <rect width="${width}" height="${height}" fill="url(#end)"/>`

    const object = await cutOut(emoji, 240)
    const objects = positions.map(async ([x, y, wide, turn]) => {
      const { data, info } = await sharp(object!.picture)
        .resize(wide)
        .rotate(turn, { background: 'transparent' })
        .linear([1, 1, 1, 0.24], [0, 0, 0, 0])
        .toBuffer({ resolveWithObject: true })
      return { input: data, left: Math.round(x - info.width / 2), top: Math.round(y - info.height / 2) }
    })
    return sharp(Buffer.from(svg(width, height, ground)))
      .composite([
        ...(object ? await Promise.all(objects) : []),
        { input: Buffer.from(svg(width, height, end)), blend: 'dest-in' },
      ])
      .webp({ quality: 86 })
      .toBuffer()
  })
