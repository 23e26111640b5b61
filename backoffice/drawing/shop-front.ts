/*
 * Draws a street with one shop, 800 × 450, from small functions that each return a piece of SVG.
 * `shopFront` joins the pieces from back to front: sky, neighbours, house, awning, ground, lamp
 * and plants. The positions in `street` and `shop` are shared by these functions, so moving an
 * edge moves most of the scene, though some coordinates are fixed numbers. The gradients `pane`
 * and `light` that the house refers to are defined in `shopFront`. The goods are laid over the
 * finished scene as pictures.
 */
import sharp from 'sharp'
import { hash } from '../core/random.ts'
import { centred, cutOut } from './illustrations.ts'
import { cached } from './cache.ts'
import { svg, text } from './svg.ts'

export interface ShopFront {
  /** The text on the sign. */
  name: string
  /** The name of the illustration in the window. */
  emoji: string
  /**
   * An angle on the colour wheel. Other parts add to it, and sums above 360 go round: 300 + 150 is
   * the same hue as 90.
   */
  hue: number
}

const size = { width: 800, height: 450 }

/** The upper edge of the street, and the left and right edges of the shop. */
const street = 384
const shop = { left: 150, right: 650 }
const width = shop.right - shop.left

/**
 * `more` takes further attributes, written into the tag as they are.
 */
const box = (x: number, y: number, width: number, height: number, fill: string, more = '') =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" fill="${fill}" ${more}/>`

const row = (count: number, draw: (index: number) => string) =>
  Array.from({ length: count }, (_, i) => draw(i)).join('')

/** The pale houses on both sides. */
const neighbours = (hue: number) =>
  [
    { x: -20, top: 60, wall: `hsl(${hue + 150}, 28%, 84%)` },
    { x: shop.right, top: 96, wall: `hsl(${hue + 60}, 30%, 85%)` },
  ]
    .map(
      ({ x, top, wall }) =>
        box(x, top, 170, street - top, wall) +
        row(6, (i) =>
          box(x + 30 + (i % 2) * 66, top + 30 + Math.floor(i / 2) * 84, 42, 52, '#fff', 'rx="4" opacity=".55"'),
        ),
    )
    .join('')

/** The striped awning with its shadow. */
function awning(hue: number) {
  // Ten stripes share the width of the shop plus 10 on either side: 520 / 10 = 52 each, from 140
  // to 660. The shadow comes first, so that the stripes cover its upper part.
  const [stripes, top, height] = [10, 222, 44]
  const wide = (width + 20) / stripes
  return (
    box(shop.left, top + height, width, 22, '#000', 'opacity=".13"') +
    row(stripes, (i) => {
      const left = shop.left - 10 + i * wide
      const colour = i % 2 ? '#fffaf2' : `hsl(${hue}, 66%, 56%)`
      // The arc runs back from right to left and bulges downwards by 15, which gives each stripe a
      // round end at 281.
      return `<path d="M${left} ${top}h${wide}v${height}a${wide / 2} 15 0 0 1 ${-wide} 0z" fill="${colour}"/>`
    })
  )
}

/**
 * `x` is the middle of the plant. The pot ends at 390, 6 below the upper edge of the street, so
 * plants have to be drawn after the ground.
 */
const plant = (x: number, hue: number) => `
  <ellipse cx="${x}" cy="334" rx="25" ry="34" fill="#5fae74"/><ellipse cx="${x - 9}" cy="324" rx="13" ry="20" fill="#7cc48d"/>
  <path d="M${x - 18} 356h36l-5 34h-26z" fill="hsl(${hue}, 30%, 46%)"/>`

const lamp = `
  <path d="M84 ${street + 12}V196q0-22 24-22h6" fill="none" stroke="#5d6470" stroke-width="6"/>
  <path d="M100 172h30l-6 20h-18z" fill="#5d6470"/><circle cx="115" cy="200" r="26" fill="#ffe9a8" opacity=".55"/>`

/** The house: windows upstairs; the sign, the shop window and the door below. */
const house = ({ name, hue }: ShopFront) => `
  ${box(shop.left, 40, width, street - 40, `hsl(${hue}, 42%, 90%)`)}
  ${box(shop.left - 12, 30, width + 24, 16, `hsl(${hue}, 30%, 78%)`, 'rx="4"')}
  ${row(4, (i) => {
    const left = shop.left + 44 + i * 112
    return `${box(left, 66, 76, 82, '#fff', 'rx="5"')}${box(left + 6, 72, 64, 70, 'url(#pane)', 'rx="3"')}
      ${box(left + 36, 72, 4, 70, '#fff')}${box(left - 5, 146, 86, 8, `hsl(${hue}, 30%, 78%)`, 'rx="3"')}`
  })}
  ${box(shop.left + 8, 166, width - 16, 58, `hsl(${hue}, 45%, 28%)`, 'rx="6"')}
  ${text(400, 207, name, { size: 36, color: '#fff6e4', bold: true, anchor: 'middle', within: width - 70 })}
  ${box(shop.left + 22, 252, 308, 122, '#fff', 'rx="5"')}
  ${box(shop.left + 30, 258, 292, 108, 'url(#light)', 'rx="3"')}
  ${box(shop.left + 352, 252, 120, street - 252, `hsl(${hue}, 45%, 34%)`, 'rx="5"')}
  ${box(shop.left + 364, 262, 96, 108, 'url(#light)', 'rx="3"')}
  ${box(shop.left + 446, 308, 6, 34, '#f3d9a0', 'rx="3"')}
  ${box(shop.left + 382, 300, 58, 26, '#fff', 'rx="4"')}
  ${text(shop.left + 411, 319, '营业中', { size: 16, color: `hsl(${hue}, 60%, 40%)`, bold: true, anchor: 'middle' })}`

/** The front of a local shop, as WebP. */
export const shopFront = (what: ShopFront): Promise<Buffer> =>
  cached({ front: what }, async () => {
    const { name, emoji, hue } = what
    const goods = await cutOut(emoji, 80)
    // The name decides the colour of the sky. Comparing with 0 also works for a negative hash, as
    // -3 % 2 is -1 and not 1.
    const isMorning = hash(name) % 2 !== 0
    const scene = `
      <linearGradient id="sky" x2="0" y2="1">
        <stop stop-color="${isMorning ? '#bfe3f7' : '#ffd9b8'}"/><stop offset="1" stop-color="#fff7ea"/>
      </linearGradient>
      <linearGradient id="pane" y2="1"><stop stop-color="#cfe8f2"/><stop offset="1" stop-color="#a9cfdf"/></linearGradient>
      <radialGradient id="light"><stop stop-color="#fffbe9"/><stop offset="1" stop-color="#ffe2a6"/></radialGradient>
      ${box(0, 0, size.width, size.height, 'url(#sky)')}
      ${neighbours(hue)}
      ${house(what)}
      ${awning(hue)}
      ${box(0, street, size.width, size.height - street, '#d9d5cd')}
      ${box(0, street, size.width, 9, '#efece5')}
      ${row(9, (i) => box(i * 100 - 2, street + 9, 3, 60, '#c9c4ba'))}
      ${lamp}
      ${plant(shop.left + 2, hue)}${plant(shop.right - 6, hue)}`
    const picture = sharp(Buffer.from(svg(size.width, size.height, scene)))
    // Three copies of the goods stand side by side in the shop window, around 232, 326 and 420.
    // They are at most 80 wide, which leaves gaps of 14 or more. Subtracting half the height puts
    // the lower edge at 364 whatever the height is: a picture 60 high has its middle at 334. For
    // an unknown illustration the window stays empty.
    if (goods)
      picture.composite(
        [-94, 0, 94].flatMap((aside) => centred(goods, shop.left + 176 + aside, 364 - goods.height / 2)),
      )
    return picture.webp({ quality: 88 }).toBuffer()
  })
