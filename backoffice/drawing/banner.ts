/*
 * Draws an advert banner once for each description and leaves storing it to the cache. The
 * proportions of the banner decide the layout, from which the text lines and the button are
 * stacked downwards as SVG. The illustration is laid over the rendered SVG at the end, so it
 * covers whatever it overlaps.
 */
import sharp from 'sharp'
import { centred, cutOut } from './illustrations.ts'
import { cached } from './cache.ts'
import { glow, svg, text, widthOf } from './svg.ts'

/**
 * The whole object becomes the cache key as JSON, so each field that is set counts, and so does
 * the order of the fields.
 */
export interface Banner {
  title: string
  subtitle?: string
  button?: string
  /** The name of the illustration on the right. */
  emoji: string
  hue: number
  width: number
  height: number
}

const sizes = { title: 0.215, subtitle: 0.115, button: 0.1 }

/** The layout: the illustration is beside the text, or below it in narrow banners. Font sizes are multiples of `unit`. */
function arrange(width: number, height: number) {
  if (width >= height * 1.7) {
    const unit = Math.min(height, width * 0.45)
    // For 1000 × 400 the unit is 400 and the illustration 328 wide with its middle at x 768, so it
    // begins near 604. No `top` is given, which centres the text vertically.
    return { unit, size: unit * 0.82, middle: { x: width - unit * 0.58, y: height / 2 }, beside: unit * 1.05 }
  }
  const unit = Math.min(height * 0.9, width * 0.65)
  const size = Math.min(height * 0.55, width * 0.6)
  // High pictures are covers. The app puts badges on their upper edge.
  const top = unit * (height > width ? 0.25 : 0.1)
  return { unit, size, middle: { x: width - size * 0.6, y: height - size * 0.58 }, top, beside: 0 }
}

/** An advert banner with two lines of text, a button and an illustration, as WebP. */
export const banner = (what: Banner): Promise<Buffer> =>
  cached(what, async () => {
    const { title, subtitle, button, emoji, hue, width, height } = what
    const ink = `hsl(${hue - 12}, 80%, 30%)`
    const { unit, size, middle, top, beside } = arrange(width, height)
    const object = await cutOut(emoji, Math.round(size))
    const left = unit * 0.15
    // Without an illustration, or with one below the text, the right margin equals the left one.
    // For 1000 × 400 the text gets 1000 - 60 - 420 = 520 beside an illustration, otherwise 880.
    const room = width - left - ((object && beside) || left)

    // Here `room` is the line height as a multiple of the font size, not the width above.
    const stack = [
      { content: title, size: unit * sizes.title, room: 1.4, bold: true },
      ...(subtitle ? [{ content: subtitle, size: unit * sizes.subtitle, room: 1.5, bold: false }] : []),
    ]
    const buttonHeight = button ? unit * 0.18 : 0
    const gap = button ? unit * 0.06 : 0
    const tall = stack.reduce((sum, line) => sum + line.size * line.room, buttonHeight + gap)
    let y = top ?? (height - tall) / 2

    // Each step moves `y` down, so the lines must be handled in order. Afterwards `y` is where the
    // gap above the button begins.
    const parts = stack.map((line) => {
      const center = y + (line.size * line.room) / 2
      y += line.size * line.room
      return text(left, center + line.size * 0.37, line.content, { ...line, color: ink, within: room })
    })
    if (button) {
      const size = unit * sizes.button
      // The text width is in multiples of the font size, and the 2 adds one font size of padding
      // on each side.
      const wide = (widthOf(button) + 2) * size
      y += gap
      parts.push(
        `<rect x="${left}" y="${y}" width="${wide}" height="${buttonHeight}" rx="${buttonHeight / 2}" fill="${ink}"/>`,
        text(left + wide / 2, y + buttonHeight / 2 + size * 0.36, button, { size, color: '#fff', anchor: 'middle' }),
      )
    }

    const ground = `
      <linearGradient id="ground" y2=".35">
        <stop stop-color="hsl(${hue + 17}, 85%, 92%)"/><stop offset="1" stop-color="hsl(${hue}, 85%, 88%)"/>
      </linearGradient>
      <rect width="${width}" height="${height}" fill="url(#ground)"/>
      ${glow(middle.x, middle.y, unit * 0.8, 0.75)}`

    const picture = sharp(Buffer.from(svg(width, height, ground + parts.join(''))))
    // `composite` changes `picture` itself, so its result isn't needed.
    if (object) picture.composite(centred(object, middle.x, middle.y))
    return picture.webp({ quality: 88 }).toBuffer()
  })
