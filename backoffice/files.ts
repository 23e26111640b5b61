import { existsSync, openAsBlob } from 'node:fs'
import { mkdir, rename, rm, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'

export type Content = Uint8Array | ReadableStream<Uint8Array>

/** Stores uploaded files by name. */
export interface Files {
  write(name: string, content: Content): Promise<void>
  /** The file as a `Blob`, which loads only the parts that are read: films are large. */
  open(name: string): Promise<Blob | undefined>
  remove(name: string): Promise<void>
}

/** Whether a name is safe: up to three folders and a file, without `..` and hidden files. */
export const isFileName = (name: string) => /^(?:[\w-]+\/){0,3}[\w-]+\.\w{2,4}$/.test(name)

export function inMemory(): Files {
  const files = new Map<string, Blob>()
  return {
    async write(name, content) {
      const isWhole = content instanceof Uint8Array
      files.set(name, isWhole ? new Blob([new Uint8Array(content)]) : await new Response(content).blob())
    },
    open: async (name) => files.get(name),
    remove: async (name) => void files.delete(name),
  }
}

export const inFolder = (folder: string): Files => ({
  async write(name, content) {
    const path = join(folder, name)
    await mkdir(dirname(path), { recursive: true })
    // The upload may break off. So the file gets its name only when it is complete.
    const unfinished = `${path}.part`
    try {
      await writeFile(unfinished, content as AsyncIterable<Uint8Array>, { flush: true })
      await rename(unfinished, path)
    } catch (failure) {
      await rm(unfinished, { force: true })
      throw failure
    }
  },
  async open(name) {
    const path = join(folder, name)
    return existsSync(path) ? openAsBlob(path) : undefined
  },
  async remove(name) {
    // The unfinished file is there if the server was killed during the upload.
    for (const path of [name, `${name}.part`]) await rm(join(folder, path), { force: true })
  },
})
