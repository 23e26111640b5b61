import { createHash } from 'node:crypto'
import { mkdir, readdir, readFile, rename, rm, stat, writeFile } from 'node:fs/promises'
import { fileURLToPath } from 'node:url'
import { drawsText } from './font.mjs'
import { inTurn } from './turns.ts'

/** Raise this number when a drawing changes. Then all pictures on disk are drawn again. */
const edition = 4

const folder = fileURLToPath(new URL('../../.cache/pictures/', import.meta.url))
const mostOnDisk = 5000

/** The pictures that are being drawn. */
const drawings = new Map<string, Promise<unknown>>()

let saved = 0

/** Removes the oldest pictures if there are too many. */
async function removeOldest() {
  const names = await readdir(folder)
  if (names.length <= mostOnDisk) return
  const files = await Promise.all(
    names.map(async (name) => ({ path: folder + name, time: (await stat(folder + name)).mtimeMs })),
  )
  files.sort((one, other) => one.time - other.time)
  await Promise.all(files.slice(0, files.length - mostOnDisk / 2).map(({ path }) => rm(path, { force: true })))
}

async function save(file: string, picture: Buffer) {
  await mkdir(folder, { recursive: true })
  if (saved++ % 500 === 0) await removeOldest()
  // Other processes may read the file, so it gets its name only when it is complete.
  const unfinished = `${file}.${process.pid}`
  await writeFile(unfinished, picture)
  await rename(unfinished, file)
}

async function drawAnew<T extends Buffer | undefined>(file: string, draw: () => Promise<T>): Promise<T> {
  const picture = await draw()
  // Without a font the picture has boxes instead of letters, so it isn't stored. If writing fails, the picture is still good.
  if (picture && drawsText()) await save(file, picture).catch(() => undefined)
  return picture
}

/** The picture that `what` describes. It is drawn once, and then read from disk. */
export async function cached<T extends Buffer | undefined>(what: object, draw: () => Promise<T>): Promise<T> {
  const name = createHash('sha256')
    .update(JSON.stringify([edition, what]))
    .digest('hex')
    .slice(0, 32)
  const file = `${folder}${name}.webp`
  const known = async () => ((await readFile(file).catch(() => undefined)) ?? drawings.get(name)) as T | undefined

  return (
    (await known()) ??
    inTurn(async () => {
      const meanwhile = await known()
      if (meanwhile) return meanwhile
      const drawing = drawAnew(file, draw).finally(() => drawings.delete(name))
      drawings.set(name, drawing)
      return drawing
    })
  )
}
