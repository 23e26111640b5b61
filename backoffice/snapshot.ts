import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import type { Office } from './office.ts'

/** Raised when records change so much that this server couldn't read those of an older one. */
const format = 1

interface Snapshot {
  format: number
  data: Office['data']
}

function parse(text: string): Office['data'] | undefined {
  try {
    const snapshot: Snapshot = JSON.parse(text)
    return snapshot.format === format && typeof snapshot.data === 'object' ? snapshot.data : undefined
  } catch {
    return
  }
}

/** Gives an office the state that a file holds. A file that can't be read is put aside, and the office starts anew. */
export function readOffice(office: Office, file: string) {
  if (!existsSync(file)) return
  const data = parse(readFileSync(file, 'utf8'))
  if (data) {
    office.data = data
    return
  }
  const aside = `${file}.unreadable`
  renameSync(file, aside)
  console.warn(`The state of the back office could not be read. It starts anew; the old file is ${aside}`)
}

/** Writes the state whenever it has changed. Returns how to write it at once, at the end. */
export function keepOffice(office: Office, file: string, everyMs = 1000) {
  let written = ''
  let seen = 0
  function write() {
    const text = JSON.stringify({ format, data: office.data } satisfies Snapshot)
    seen = office.requests
    if (text === written) return
    mkdirSync(dirname(file), { recursive: true })
    // Under its name there is always a whole file, whatever happens while this one is written.
    writeFileSync(`${file}.new`, text, { mode: 0o600, flush: true })
    renameSync(`${file}.new`, file)
    written = text
  }
  const timer = setInterval(() => {
    // Nothing changes by itself, so a quiet office costs nothing.
    if (office.requests === seen) return
    try {
      write()
    } catch (failure) {
      // A full disk must not end the server: what it knows is written after the next request, or at the end.
      console.error('The state of the back office could not be written:', failure)
    }
  }, everyMs)
  timer.unref()
  return () => {
    clearInterval(timer)
    write()
  }
}
