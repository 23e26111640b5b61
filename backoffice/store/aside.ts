import { existsSync, mkdirSync, renameSync, writeFileSync } from 'node:fs'
import { basename, dirname, join } from 'node:path'

/** An unused path in the folder `aside`. */
function freeName(folder: string, name: string): string {
  const aside = join(folder, 'aside')
  mkdirSync(aside, { recursive: true })
  const day = new Date().toISOString().slice(0, 10)
  for (let number = 1; ; number++) {
    const path = join(aside, `${day}-${number}-${name}`)
    if (!existsSync(path)) return path
  }
}

/** Moves a damaged file into the folder `aside`. Returns its new path. */
export function putAside(file: string): string {
  const path = freeName(dirname(file), basename(file))
  renameSync(file, path)
  // The log has the latest changes of a database.
  if (existsSync(`${file}-wal`)) renameSync(`${file}-wal`, `${path}-wal`)
  return path
}

/** Writes damaged records into a file in the folder `aside`. Returns its path. */
export function writeAside(folder: string, name: string, records: unknown): string {
  const path = freeName(folder, `${name}.json`)
  writeFileSync(path, JSON.stringify(records, null, 2), { mode: 0o600 })
  return path
}
