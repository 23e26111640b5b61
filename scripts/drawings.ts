/** Draws the app's pictures into assets/image: `npx tsx scripts/drawings.ts`, for a few `… drawings.ts guide icon/tb`. */
import { mkdir, writeFile } from 'node:fs/promises'
import { dirname, extname } from 'node:path'
import { fileURLToPath } from 'node:url'
import sharp, { type Sharp } from 'sharp'
import { svg } from '../backoffice/drawing/svg.ts'
import { album } from './drawings/album.ts'
import { animations } from './drawings/animations.ts'
import { art } from './drawings/art.ts'
import { backgrounds } from './drawings/backgrounds.ts'
import { brand } from './drawings/brand.ts'
import { captcha } from './drawings/captcha.ts'
import { guide } from './drawings/guide.ts'
import { icons } from './drawings/icons.ts'
import { marks } from './drawings/marks.ts'
import type { Drawing } from './drawings/parts.ts'
import { robot } from './drawings/robot.ts'

/**
 * Ends with a slash, because paths are appended to it directly. It doesn't depend on the folder
 * the script is started in.
 */
const folder = fileURLToPath(new URL('../assets/image/', import.meta.url))

/**
 * Chosen by the extension of a drawing's path, so a new kind of file needs an entry here. JPEG has
 * no transparency, which is why its pictures are put on white first.
 */
const encoders: Record<string, (picture: Sharp) => Sharp> = {
  '.png': (picture) => picture.png({ palette: true, quality: 92, effort: 10 }),
  '.webp': (picture) => picture.webp({ quality: 84, effort: 6 }),
  '.jpg': (picture) => picture.flatten({ background: '#fff' }).jpeg({ quality: 90, mozjpeg: true }),
}

const rendered = ({ width, height, content }: Drawing) => sharp(Buffer.from(svg(width, height, content)))

async function save(path: string, picture: Sharp) {
  await mkdir(dirname(folder + path), { recursive: true })
  await writeFile(folder + path, await picture.toBuffer())
}

const wanted = process.argv.slice(2)
/**
 * Compares beginnings, so `guide` takes every path that starts with it. Without arguments, all
 * pictures are drawn.
 */
const isWanted = (path: string) => !wanted.length || wanted.some((start) => path.startsWith(start))

/**
 * If two sets name the same path, the later one wins.
 */
const drawings = {
  ...brand,
  ...marks,
  ...(await icons()),
  ...(await backgrounds()),
  ...(await robot()),
  ...(await guide()),
  ...(await art()),
  ...(await album()),
  ...(await captcha()),
}

await Promise.all(
  Object.entries(drawings)
    .filter(([path]) => isWanted(path))
    .map(([path, drawing]) => save(path, encoders[extname(path)](rendered(drawing)))),
)

for (const [path, { size, frames }] of Object.entries(animations)) {
  if (!isWanted(path)) continue
  const pictures = await Promise.all(
    frames.map(({ content }) => rendered({ width: size, height: size, content }).png().toBuffer()),
  )
  // One time per frame, in the order of `pictures`. The loading wheel has 12 frames of 80 ms, so a
  // turn takes 960 ms; `loop: 0` repeats it endlessly.
  const delay = frames.map(({ stays }) => stays)
  await save(path, sharp(pictures, { join: { animated: true } }).gif({ delay, loop: 0 }))
}
