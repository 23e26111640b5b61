import { existsSync, mkdirSync, renameSync, writeFileSync } from 'node:fs'
import { basename, dirname, join } from 'node:path'

/** A name in the folder `aside` that nothing has had yet. */
function freeName(folder: string, name: string): string {
  const aside = join(folder, 'aside')
  mkdirSync(aside, { recursive: true })
  const day = new Date().toISOString().slice(0, 10)
  for (let number = 1; ; number++) {
    const path = join(aside, `${day}-${number}-${name}`)
    if (!existsSync(path)) return path
  }
}

/** Moves a file that can't be used any more out of the way. Returns where it lies now. */
export function putAside(file: string): string {
  const path = freeName(dirname(file), basename(file))
  renameSync(file, path)
  // What a database hasn't taken in yet goes with it.
  if (existsSync(`${file}-wal`)) renameSync(`${file}-wal`, `${path}-wal`)
  return path
}

/** Writes down records that can't be used any more. Returns the file. */
export function writeAside(folder: string, name: string, records: unknown): string {
  const path = freeName(folder, `${name}.json`)
  writeFileSync(path, JSON.stringify(records, null, 2), { mode: 0o600 })
  return path
}
