/*
 * Draws the sheets as SVG and delivers them as WebP. A builder in `sheets` turns goods and a hue
 * into a height, markup and, for the cover, a place for the illustration. `sheet` picks the
 * builder by name, puts its markup on a white ground, lays the illustration over it and encodes
 * the result, with the cache around the drawing but not around the markup.
 */
import sharp from 'sharp'
import { centred, cutOut } from '../drawing/illustrations.ts'
import { cached } from '../drawing/cache.ts'
import { glow, svg, text } from '../drawing/svg.ts'
import type { Call } from '../endpoints.ts'
import type { Goods } from './catalogue.ts'

/* Sheets are the pictures with which a seller describes goods. They stand below each other in the details. */

const width = 750
const middle = width / 2
const margin = 50

/**
 * `content` is markup without the root element, which `sheet` adds at this height. What lies below
 * `height` is cut off, so both have to change together.
 */
interface Sheet {
  height: number
  content: string
  /** Where the middle of the illustration stands, and its size. */
  object?: { x: number; y: number; size: number }
}

const dark = (hue: number) => `hsl(${hue}, 42%, 27%)`
const strong = (hue: number) => `hsl(${hue}, 62%, 52%)`
const soft = (hue: number) => `hsl(${hue}, 70%, 95%)`

/**
 * The baselines at 92 and 134 leave the space from 180 down to the tiles and rows.
 */
const heading = (hue: number, title: string, subtitle: string) =>
  text(middle, 92, title, { size: 44, bold: true, color: dark(hue), anchor: 'middle' }) +
  text(middle, 134, subtitle, { size: 22, color: strong(hue), anchor: 'middle' })

/** The goods that a sheet describes. */
export type Described = Pick<Goods, 'shortTitle' | 'kind' | 'boasts' | 'category' | 'pictures'> & {
  shop: { name: string }
}

/**
 * The keys are the names by which `sheet` finds a builder, and their order is that of
 * `sheetNames`.
 */
const sheets: Record<string, (goods: Described, hue: number) => Sheet> = {
  // The glow shares the illustration's middle at 600. A size of 430 reaches down to 815, just
  // above the shadow, which begins at 816, so these numbers move together.
  cover: ({ shop, shortTitle, kind, boasts }, hue) => ({
    height: 960,
    object: { x: middle, y: 600, size: 430 },
    content: `
      <linearGradient id="ground" x2="0" y2="1">
        <stop stop-color="hsl(${hue}, 80%, 95%)"/><stop offset="1" stop-color="hsl(${hue}, 62%, 82%)"/>
      </linearGradient>
      <rect width="${width}" height="960" fill="url(#ground)"/>
      ${glow(middle, 600, 340, 0.85)}
      <ellipse cx="${middle}" cy="836" rx="220" ry="20" fill="${dark(hue)}" opacity=".12"/>
      ${text(middle, 84, shop.name, { size: 26, color: strong(hue), anchor: 'middle' })}
      ${text(middle, 172, shortTitle, { size: 66, bold: true, color: dark(hue), anchor: 'middle', within: 650 })}
      ${text(middle, 236, boasts.join('  ·  '), { size: 32, color: dark(hue), anchor: 'middle', within: 650 })}
      ${text(middle, 916, `${kind.uses.join(' / ')} 都合适`, { size: 26, color: dark(hue), anchor: 'middle', within: 650 })}`,
  }),

  boasts({ boasts }, hue) {
    const tiles = boasts.map((boast, index) => {
      // Tiles are 200 wide with gaps of 25: they begin at 50, 275 and 500, and the third ends at
      // the right margin, 700. A fourth would run off the sheet.
      const x = margin + index * 225
      return `<rect x="${x}" y="180" width="200" height="170" rx="20" fill="${soft(hue)}"/>
        ${text(x + 100, 244, `0${index + 1}`, { size: 30, bold: true, color: strong(hue), anchor: 'middle' })}
        ${text(x + 100, 306, boast, { size: 38, bold: true, color: dark(hue), anchor: 'middle', within: 170 })}`
    })
    return { height: 380, content: heading(hue, '产品亮点', '用心做好每一处') + tiles.join('') }
  },

  facts({ kind, shop, category }, hue) {
    const facts = [
      ['品名', kind.name],
      ['类别', category.name],
      ['可选', kind.variants.join('、')],
      ['适用', kind.uses.join('、')],
      ['店铺', shop.name],
    ]
    // Five rows of 76 end at 560 of 620. A sixth would end at 636, so it needs a greater height.
    const rows = facts.map(([name, value], index) => {
      const y = 180 + index * 76
      const ground =
        index % 2 ? '' : `<rect x="${margin}" y="${y}" width="650" height="76" rx="14" fill="${soft(hue)}"/>`
      // The ground comes first because SVG paints later elements over earlier ones.
      return (
        ground +
        text(margin + 30, y + 48, name, { size: 28, color: strong(hue) }) +
        text(margin + 150, y + 48, value, { size: 28, color: dark(hue), within: 470 })
      )
    })
    return { height: 620, content: heading(hue, '产品参数', '下单前看一眼') + rows.join('') }
  },
}

export const sheetNames = Object.keys(sheets)

export const sheetAddress = (
  { siteUrl }: Pick<Call, 'siteUrl'>,
  { type, id }: { type: string; id: string },
  name: string,
) => `${siteUrl}pic/goods/sheet/${type}-${id}-${name}.webp`

/** One sheet as WebP; `undefined` for an unknown name. */
export function sheet(goods: Described, name: string) {
  // Without this check a name such as `toString` would find a function that each object inherits.
  if (!Object.hasOwn(sheets, name)) return
  const [{ icon, hue }] = goods.pictures
  const { height, content, object } = sheets[name](goods, hue)
  // The markup holds the texts and colours, so changed goods get a new key. The icon is added
  // because the markup doesn't mention it.
  return cached({ sheet: content, icon }, async () => {
    const ground = sharp(
      Buffer.from(svg(width, height, `<rect width="${width}" height="${height}" fill="#fff"/>${content}`)),
    )
    // Only the cover has an `object`; the other sheets skip the illustration.
    const drawn = object && (await cutOut(icon, object.size))
    if (drawn) ground.composite(centred(drawn, object.x, object.y))
    return ground.webp({ quality: 86 }).toBuffer()
  })
}
