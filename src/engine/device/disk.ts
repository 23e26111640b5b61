export type FileData = string | Blob

/** Where files outlive a restart. */
export interface Disk {
  load(): Promise<[path: string, data: FileData][]>
  /** Writes files behind; nothing in place of the data removes one. */
  save(changes: Map<string, FileData | undefined>): void
}

const answerOf = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

/** The browser's database. Where it gives none (some private windows), files live as long as the phone runs. */
export async function openDisk(): Promise<Disk> {
  const request = indexedDB.open('files', 1)
  request.onupgradeneeded = () => request.result.createObjectStore('files')
  const database = await answerOf(request).catch(() => undefined)
  if (!database) return { load: async () => [], save: () => undefined }

  // Whoever resets the phone deletes the database while it is open.
  database.onversionchange = () => database.close()

  return {
    async load() {
      const files = database.transaction('files').objectStore('files')
      const [paths, data] = await Promise.all([answerOf(files.getAllKeys()), answerOf<FileData[]>(files.getAll())])
      return paths.map((path, i) => [String(path), data[i]])
    },
    save(changes) {
      const transaction = database.transaction('files', 'readwrite')
      const files = transaction.objectStore('files')
      for (const [path, data] of changes) {
        if (data === undefined) files.delete(path)
        else files.put(data, path)
      }
      // Without this, what was written right before a restart would be lost with the document.
      transaction.commit()
    },
  }
}
