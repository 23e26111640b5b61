import { open, readFile } from 'node:fs/promises'
import { createRequire } from 'node:module'
import sharp from 'sharp'
import { ownIllustrations } from './own-illustrations.ts'

const setFile = createRequire(import.meta.url).resolve('@iconify-json/fluent-emoji/icons.json')

/**
 * Finds the position of each illustration in the JSON file of the set. Parsing the whole file would take 240 MB of memory,
 * and only a few hundred illustrations are used.
 */
async function findPositions() {
  const text = await readFile(setFile)
  const positions = new Map<string, { start: number; length: number }>()
  const mark = '": {\n\t\t\t"body": '
  for (let at = text.indexOf(mark); at >= 0; at = text.indexOf(mark, at + 1)) {
    const name = text.toString('utf8', text.lastIndexOf('"', at - 1) + 1, at)
    const start = at + mark.length
    positions.set(name, { start, length: text.indexOf('\n', start) - start })
  }
  return positions
}

let positions: ReturnType<typeof findPositions> | undefined

/** The SVG content of an illustration, 32 × 32 units; `undefined` for unknown names. */
async function illustration(name: string): Promise<string | undefined> {
  if (Object.hasOwn(ownIllustrations, name)) return ownIllustrations[name]
  const position = (await (positions ??= findPositions())).get(name)
  if (!position) return
  const file = await open(setFile)
  try {
    const { buffer } = await file.read(Buffer.alloc(position.length), 0, position.length, position.start)
    return JSON.parse(buffer.toString().replace(/,$/, ''))
  } finally {
    await file.close()
  }
}

/** An illustration without its margin, scaled to a square of `size` pixels; `undefined` for unknown names. */
export async function cutOut(name: string, size: number) {
  const drawing = await illustration(name)
  if (!drawing) return
  // Drawn larger and then scaled down, as shapes with filters have rough edges.
  const large = Math.round(size * 1.75)
  const markup = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 32 32" width="${large}" height="${large}">${drawing}</svg>`
  const drawn = await sharp(Buffer.from(markup)).png({ compressionLevel: 0 }).toBuffer()
  const { data, info } = await sharp(drawn)
    .trim()
    .resize(size, size, { fit: 'inside' })
    .png({ compressionLevel: 0 })
    .toBuffer({ resolveWithObject: true })
  return { picture: data, width: info.width, height: info.height }
}

/** The options for `composite` that put the middle of an illustration at a point. */
export const centred = (
  { picture, width, height }: NonNullable<Awaited<ReturnType<typeof cutOut>>>,
  x: number,
  y: number,
) => [{ input: picture, left: Math.round(x - width / 2), top: Math.round(y - height / 2) }]
