/**
 * Makes the icon font from the table in config/icons.json: `node scripts/icons.mjs`. An icon is named in the set, or has
 * an outline of its own on the set's field of 24 × 24.
 */
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import svg2ttf from 'svg2ttf'
import SvgPath from 'svgpath'
import wawoff2 from 'wawoff2'

const place = (path) => fileURLToPath(new URL(`../${path}`, import.meta.url))
const readJson = (path) => JSON.parse(readFileSync(place(path), 'utf8'))

const em = 1200
// The box of a Chinese character reaches 12 % of its size below the baseline. Icons take the same box, so that they
// stand level with the text beside them.
const descent = 0.12 * em

function svgFont() {
  const { icons, height } = readJson('node_modules/@iconify-json/ri/icons.json')
  const takenBy = {}

  const glyphs = Object.entries(readJson('config/icons.json')).map(([name, { code, icon, path }]) => {
    const outline = path ?? icons[icon]?.body.match(/ d="([^"]+)"/)?.[1]
    if (!outline) throw new Error(`${name}: the set has no icon "${icon}"`)
    if (takenBy[code]) throw new Error(`${name}: code ${code} belongs to ${takenBy[code]}`)
    takenBy[code] = name

    const scale = em / height
    const turned = new SvgPath(outline)
      .scale(scale, -scale)
      .translate(0, em - descent)
      .abs()
      .round(0)
    return `<glyph glyph-name="${name}" unicode="&#x${code};" d="${turned}"/>`
  })

  return `<svg xmlns="http://www.w3.org/2000/svg"><defs><font id="icons" horiz-adv-x="${em}">
    <font-face font-family="icons" units-per-em="${em}" ascent="${em - descent}" descent="${-descent}"/>
    ${glyphs.join('')}</font></defs></svg>`
}

export const fontFile = place('assets/font/icons.woff2')

/** The same table always gives the same bytes. */
export function iconFont() {
  const { buffer } = svg2ttf(svgFont(), { ts: 0, description: 'Icons of the app', url: '' })
  return wawoff2.compress(Buffer.from(buffer))
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  mkdirSync(place('assets/font'), { recursive: true })
  writeFileSync(fontFile, await iconFont())
}
