/*
 * Builds a studio scene from up to four layers: the wall with its lights, the host, the table and
 * the goods. The table is an SVG of its own instead of a part of the room, because it has to come
 * after the host and before the goods. An illustration that `cutOut` doesn't know is left out, and
 * the rest is drawn as usual.
 */
import sharp from 'sharp'
import { cutOut } from './illustrations.ts'
import { cached } from './cache.ts'
import { svg } from './svg.ts'

export interface Studio {
  /** The name of the illustration of the anchor. */
  host: string
  /** The name of the illustration of the goods on the table. */
  emoji: string
  hue: number
}

const [width, height] = [540, 720]
/**
 * The upper edge of the table, on which the host's picture ends.
 */
const table = 566

/** A chain of lights on the wall. */
const lamps = (hue: number) => {
  // Eleven would be one too many: ten points, 60 apart, already run from 0 to the right edge at
  // 540. The heights swing between 70 and 122.
  const points = Array.from({ length: 10 }, (_, i) => [i * 60, 96 + 26 * Math.sin(i * 0.9)])
  const bulbs = points.map(
    ([x, y]) => `<circle cx="${x}" cy="${y + 9}" r="16" fill="#ffe9a8" opacity=".35"/>
    <circle cx="${x}" cy="${y + 9}" r="7" fill="#fff3cd"/>`,
  )
  // Joining turns each point into "x,y", so the path starts with "M0,96L60,116.3…".
  return `<path d="M${points.join('L')}" fill="none" stroke="hsl(${hue}, 40%, 38%)" stroke-opacity=".4" stroke-width="3"/>${bulbs.join('')}`
}

const room = (hue: number) => `
  <linearGradient id="wall" x2=".3" y2="1">
    <stop stop-color="hsl(${hue}, 62%, 66%)"/><stop offset="1" stop-color="hsl(${hue + 24}, 82%, 84%)"/>
  </linearGradient>
  <radialGradient id="ring">
    <stop stop-color="#fff" stop-opacity=".55"/><stop offset="1" stop-color="#fff" stop-opacity="0"/>
  </radialGradient>
  <rect width="${width}" height="${height}" fill="url(#wall)"/>
  ${lamps(hue)}
  <circle cx="270" cy="330" r="270" fill="url(#ring)"/>
  <circle cx="270" cy="330" r="196" fill="none" stroke="#fff" stroke-opacity=".75" stroke-width="14"/>`

const board = (hue: number) => `
  <linearGradient id="table" x2="0" y2="1">
    <stop stop-color="hsl(${hue + 12}, 55%, 62%)"/><stop offset="1" stop-color="hsl(${hue}, 52%, 48%)"/>
  </linearGradient>
  <rect y="${table}" width="${width}" height="${height - table}" fill="url(#table)"/>
  <rect y="${table}" width="${width}" height="9" fill="#fff" opacity=".35"/>
  <ellipse cx="420" cy="648" rx="96" ry="14" fill="#000" opacity=".16"/>`

/** An anchor in the studio, as WebP. It is the cover of a broadcast. */
export const studio = ({ host, emoji, hue }: Studio): Promise<Buffer> =>
  cached({ studio: host, emoji, hue }, async () => {
    const [person, goods] = await Promise.all([cutOut(host, 400), cutOut(emoji, 190)])
    // `>> 1` halves and drops the fraction, as sharp needs whole pixels: a width of 301 gives 150.
    // The goods end at 652, on the shadow that `board` draws around 648.
    return sharp(Buffer.from(svg(width, height, room(hue))))
      .composite([
        ...(person ? [{ input: person.picture, left: 270 - (person.width >> 1), top: table - person.height }] : []),
        { input: Buffer.from(svg(width, height, board(hue))) },
        ...(goods ? [{ input: goods.picture, left: 420 - (goods.width >> 1), top: 652 - goods.height }] : []),
      ])
      .webp({ quality: 86 })
      .toBuffer()
  })
