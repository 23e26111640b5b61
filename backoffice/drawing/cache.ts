import { createHash } from 'node:crypto'
import { mkdir, readdir, readFile, rename, rm, stat, writeFile } from 'node:fs/promises'
import { fileURLToPath } from 'node:url'
import { drawsText } from './font.mjs'
import { inTurn } from './turns.ts'

/** Raise it when pictures come to be drawn differently; those on disk are then drawn anew. */
const edition = 3

const folder = fileURLToPath(new URL('../../.cache/pictures/', import.meta.url))
const mostOnDisk = 5000

/** What is being drawn. Once it lies on the disk, the system remembers what is often read. */
const drawings = new Map<string, Promise<unknown>>()

let saved = 0

/** Makes room: addresses can ask for any number of pictures. */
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
  // Another process may be reading: a file gets its name only when it is whole.
  const unfinished = `${file}.${process.pid}`
  await writeFile(unfinished, picture)
  await rename(unfinished, file)
}

async function drawAnew<T extends Buffer | undefined>(file: string, draw: () => Promise<T>): Promise<T> {
  const picture = await draw()
  // Where the disk is full or closed, the picture is still good. Boxes in place of letters are gone as soon as there is a
  // font.
  if (picture && drawsText()) await save(file, picture).catch(() => undefined)
  return picture
}

/**
 * The picture described by `what`: drawn once, however many ask for it at the same time, then kept on disk. What can't be
 * drawn is not kept.
 */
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
