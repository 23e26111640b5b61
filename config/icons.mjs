/**
 * Icons by name. config/icons.json maps each name to an icon of the set, or to an SVG path of 24 × 24 units. The build makes
 * a font from them. In the code, a name is its letter in that font:
 *
 *     import * as icons from '@icons'
 *     <i class="icon">{{ icons.cart }}</i>
 *
 * Styles say `content: icon(cart)`.
 */
import { mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { dirname, resolve } from 'node:path'
import svg2ttf from 'svg2ttf'
import SvgPath from 'svgpath'
import { normalizePath } from 'vite'
import wawoff2 from 'wawoff2'

const root = resolve(import.meta.dirname, '..')
const readJson = (path) => JSON.parse(readFileSync(resolve(root, path), 'utf8'))

const table = normalizePath(resolve(root, 'config/icons.json'))

/** The begin of Unicode's private use area. */
const firstLetter = 0xe000

/** The letter of each icon. */
const lettersOf = (icons) =>
  Object.fromEntries(Object.keys(icons).map((name, place) => [name, String.fromCharCode(firstLetter + place)]))

const em = 1200
// Chinese characters reach 12 % of their size below the baseline. Icons do the same, so that they are level with text.
const descent = 0.12 * em

function glyph(name, drawing, letter, { icons, height }) {
  const outline = drawing.startsWith('M') ? drawing : icons[drawing]?.body.match(/ d="([^"]+)"/)?.[1]
  if (!outline) throw new Error(`config/icons.json: the set has no icon "${drawing}"`)
  const scale = em / height
  const turned = new SvgPath(outline)
    .scale(scale, -scale)
    .translate(0, em - descent)
    .abs()
    .round(0)
  return `<glyph glyph-name="${name}" unicode="${letter}" d="${turned}"/>`
}

/** Makes the font. The same icons always give the same bytes. */
function iconFont(icons) {
  const set = readJson('node_modules/@iconify-json/ri/icons.json')
  const letters = lettersOf(icons)
  const svg = `<svg xmlns="http://www.w3.org/2000/svg"><defs><font id="icons" horiz-adv-x="${em}">
    <font-face font-family="icons" units-per-em="${em}" ascent="${em - descent}" descent="${-descent}"/>
    ${Object.entries(icons)
      .map(([name, drawing]) => glyph(name, drawing, letters[name], set))
      .join('')}</font></defs></svg>`
  const { buffer } = svg2ttf(svg, { ts: 0, description: 'Icons of the app', url: '' })
  return wawoff2.compress(Buffer.from(buffer))
}

const fontFile = resolve(root, '.cache/icons.woff2')

async function writeFont() {
  const font = await iconFont(readJson(table))
  mkdirSync(dirname(fontFile), { recursive: true })
  // Renamed when it is complete, as another build may read it.
  const fresh = `${fontFile}-${process.pid}`
  writeFileSync(fresh, font)
  renameSync(fresh, fontFile)
}

/** @returns {import('vite').Plugin} */
export const icons = () => ({
  name: 'icons',
  enforce: 'pre',
  // Unit tests see no styles.
  buildStart: () => (process.env.VITEST ? undefined : writeFont()),
  transform(code, id) {
    if (id === table) return { code: JSON.stringify(lettersOf(JSON.parse(code))), map: null }
    if (!/\.css($|\?)/.test(id) || !/\bicon\(/.test(code)) return
    this.addWatchFile(table)
    const letters = lettersOf(readJson(table))
    return {
      code: code.replace(/\bicon\((\w+)\)/g, (_, name) => {
        if (!letters[name]) throw new Error(`There is no icon "${name}"`)
        return `'${letters[name]}'`
      }),
      map: null,
    }
  },
  configureServer({ watcher, ws, config }) {
    watcher.on('all', async (_event, path) => {
      if (normalizePath(path) !== table) return
      try {
        await writeFont()
        ws.send({ type: 'full-reload' })
      } catch ({ message }) {
        config.logger.error(message)
      }
    })
  },
})
