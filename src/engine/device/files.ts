import { shallowReactive } from 'vue'
import type { Disk, FileData } from './disk'
import type { Files } from './types'

export interface PhoneFiles extends Files {
  /** Paths below a folder, in the order in which they were written. */
  list(folder: string): string[]
}

/**
 * Keeps all files in memory, so that pages can read them synchronously. Changes are written to the disk in the
 * background.
 */
export async function createFiles(disk: Disk): Promise<PhoneFiles> {
  // Reactive for the album on the device panel.
  const files = shallowReactive(new Map<string, FileData>(await disk.load()))
  const urls = new Map<string, string>()
  const changes = new Map<string, FileData | undefined>()

  function keep(path: string, data: FileData | undefined) {
    const url = urls.get(path)
    if (url) URL.revokeObjectURL(url)
    urls.delete(path)

    if (data === undefined) files.delete(path)
    else files.set(path, data)

    if (!changes.size) queueMicrotask(flush)
    changes.set(path, data)
  }

  function flush() {
    disk.save(new Map(changes))
    changes.clear()
  }

  const below = (folder: string) => [...files.keys()].filter((path) => path.startsWith(folder.replace(/\/*$/, '/')))

  function blob(path: string) {
    const data = files.get(path)
    return typeof data === 'string' ? new Blob([data], { type: 'text/plain' }) : data
  }

  return {
    read(path) {
      const data = files.get(path)
      return typeof data === 'string' ? data : undefined
    },
    // A blob that a page has created is lost when the page closes. So the phone makes a copy.
    write: (path, data) => keep(path, typeof data === 'string' ? data : new Blob([data], { type: data.type })),
    exists: (path) => files.has(path),
    remove(path) {
      for (const each of files.has(path) ? [path] : below(path)) keep(each, undefined)
    },
    url(path) {
      const data = blob(path)
      if (!data) return ''
      const url = urls.get(path) ?? URL.createObjectURL(data)
      urls.set(path, url)
      return url
    },
    blob,
    cacheSize: () => below('cache').reduce((size, path) => size + blob(path)!.size, 0),
    clearCache() {
      for (const path of below('cache')) keep(path, undefined)
    },
    list: below,
  }
}
