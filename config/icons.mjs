/**
 * The icon font, made whenever the app is built or developed. An icon has a code, under which templates show it, and is
 * named in the set or has an outline of its own on the set's field of 24 × 24:
 *
 *     "cart": { "code": "f080", "icon": "shopping-cart-line" }
 *
 * Icons of all folders are in config/icons.json. Each folder adds its own in src/<folder>/icons.json.
 */
import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { dirname, relative, resolve } from 'node:path'
import svg2ttf from 'svg2ttf'
import SvgPath from 'svgpath'
import { normalizePath } from 'vite'
import wawoff2 from 'wawoff2'

const root = resolve(import.meta.dirname, '..')
const readJson = (path) => JSON.parse(readFileSync(resolve(root, path), 'utf8'))

/** Each folder has a block of codes, so that people who work side by side take different ones. New folders come last. */
const folders = [
  ...['shell', 'goods', 'accounts', 'sharing', 'messages', 'specials', 'marketing', 'content'],
  ...['earnings', 'orders', 'mall', 'o2o', 'merchant', 'rebate', 'robot', 'live'],
]
const firstBlock = 0xeb00
const blockSize = 0x80

const shared = 'config/icons.json'
const own = folders.map((folder) => `src/${folder}/icons.json`)

const em = 1200
// The box of a Chinese character reaches 12 % of its size below the baseline. Icons take the same box, so that they
// stand level with the text beside them.
const descent = 0.12 * em

/** The icons of one table, whose codes have to differ and lie in its block. */
function checked(file, table) {
  const block = own.indexOf(file)
  const first = block < 0 ? 0xe000 : firstBlock + block * blockSize
  const end = block < 0 ? firstBlock : first + blockSize
  const codes = Object.values(table).map(({ code }) => parseInt(code, 16))
  const isOwn = (code) => code >= first && code < end
  const fault = codes.findIndex((code, i) => !isOwn(code) || codes.indexOf(code) < i)
  if (fault < 0) return Object.entries(table)
  const free = Math.max(first - 1, ...codes.filter(isOwn)) + 1
  throw new Error(`${file}: "${Object.keys(table)[fault]}" needs a code of its own; ${free.toString(16)} is free`)
}

function glyph([name, { code, icon, path }], { icons, height }) {
  const outline = path ?? icons[icon]?.body.match(/ d="([^"]+)"/)?.[1]
  if (!outline) throw new Error(`"${name}": the set has no icon "${icon}"`)
  const scale = em / height
  const turned = new SvgPath(outline)
    .scale(scale, -scale)
    .translate(0, em - descent)
    .abs()
    .round(0)
  return `<glyph glyph-name="${name}" unicode="&#x${code};" d="${turned}"/>`
}

/** The font of these tables, by file. The same icons always give the same bytes. */
export function iconFont(tables) {
  const set = readJson('node_modules/@iconify-json/ri/icons.json')
  const icons = Object.entries(tables).flatMap(([file, table]) => checked(file, table))
  const svg = `<svg xmlns="http://www.w3.org/2000/svg"><defs><font id="icons" horiz-adv-x="${em}">
    <font-face font-family="icons" units-per-em="${em}" ascent="${em - descent}" descent="${-descent}"/>
    ${icons.map((icon) => glyph(icon, set)).join('')}</font></defs></svg>`
  const { buffer } = svg2ttf(svg, { ts: 0, description: 'Icons of the app', url: '' })
  return wawoff2.compress(Buffer.from(buffer))
}

/** Where the styles find the font. */
const fontFile = resolve(root, '.cache/icons.woff2')

async function writeFont() {
  const files = [shared, ...own].filter((file) => existsSync(resolve(root, file)))
  const font = await iconFont(Object.fromEntries(files.map((file) => [file, readJson(file)])))
  mkdirSync(dirname(fontFile), { recursive: true })
  // Two builds may run side by side.
  const fresh = `${fontFile}-${process.pid}`
  writeFileSync(fresh, font)
  renameSync(fresh, fontFile)
}

/** @returns {import('vite').Plugin} */
export const icons = () => ({
  name: 'icons',
  // Unit tests see no styles.
  buildStart: () => (process.env.VITEST ? undefined : writeFont()),
  configureServer({ watcher, ws, config }) {
    const isTable = (path) => [shared, ...own].includes(normalizePath(relative(root, path)))
    watcher.on('all', async (_event, path) => {
      if (!isTable(path)) return
      try {
        await writeFont()
        ws.send({ type: 'full-reload' })
      } catch ({ message }) {
        config.logger.error(message)
      }
    })
  },
})
