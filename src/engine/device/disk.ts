export type FileData = string | Blob

/** Stores files so that they are still there after a restart. */
export interface Disk {
  load(): Promise<[path: string, data: FileData][]>
  /** Stores files in the background. `undefined` as data removes a file. */
  save(changes: Map<string, FileData | undefined>): void
}

const answerOf = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

/** Uses the browser's database. Some private windows have none: there files are lost when the phone's page closes. */
export async function openDisk(): Promise<Disk> {
  const request = indexedDB.open('files', 1)
  request.onupgradeneeded = () => request.result.createObjectStore('files')
  const database = await answerOf(request).catch(() => undefined)
  if (!database) return { load: async () => [], save: () => undefined }

  // Resetting the phone deletes the database while it is open. That waits until this connection closes.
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
      // Commit at once: otherwise a write right before a restart would be lost with the document.
      transaction.commit()
    },
  }
}
