import { mkdir, readFile, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'

/** Keeps uploaded files by name. */
export interface Files {
  write(name: string, bytes: Uint8Array): Promise<void>
  read(name: string): Promise<Uint8Array | undefined>
}

/** Folders and a file with an ending; never upwards, never hidden. */
export const isFileName = (name: string) => /^(?:[\w-]+\/){0,3}[\w-]+\.\w{2,4}$/.test(name)

export function inMemory(): Files {
  const files = new Map<string, Uint8Array>()
  return {
    write: async (name, bytes) => void files.set(name, bytes),
    read: async (name) => files.get(name),
  }
}

export const inFolder = (folder: string): Files => ({
  async write(name, bytes) {
    const path = join(folder, name)
    await mkdir(dirname(path), { recursive: true })
    await writeFile(path, bytes, { flush: true })
  },
  read: (name) => readFile(join(folder, name)).catch(() => undefined),
})
