import { existsSync, readFileSync } from 'node:fs'

/*
 * Reads the rows of a database that its library can't open any more. A file is made of pages of one size. Those that hold
 * rows say so themselves, so neither the file's head nor the tree above them is needed.
 */

const pageSize = 4096
const headSize = 100
const formatAt = 60
/** How a page begins that holds rows. */
const rowsFollow = 13

/** What a killed server hadn't taken into the file yet: a head, and pages with a head each. */
const [logHeadSize, pageHeadSize] = [32, 24]

/** The pages of a file by number, as they were when something was last written for good. */
function pagesOf(file: string): Map<number, Buffer> {
  const pages = new Map<number, Buffer>()
  const bytes = readFileSync(file)
  for (let at = 0; at < bytes.length; at += pageSize) pages.set(at / pageSize + 1, bytes.subarray(at, at + pageSize))

  const log = existsSync(`${file}-wal`) ? readFileSync(`${file}-wal`) : Buffer.alloc(0)
  let written: [number, Buffer][] = []
  for (let at = logHeadSize; at + pageHeadSize + pageSize <= log.length; at += pageHeadSize + pageSize) {
    // After it lies what is left of an earlier use of the log.
    if (log.compare(log, 16, 24, at + 8, at + 16)) break
    written.push([log.readUInt32BE(at), log.subarray(at + pageHeadSize, at + pageHeadSize + pageSize)])
    const isWhole = log.readUInt32BE(at + 4) > 0
    if (!isWhole) continue
    for (const [number, page] of written) pages.set(number, page)
    written = []
  }
  return pages
}

/** A number that takes the fewer bytes the smaller it is, and where the next thing begins. */
function numberAt(bytes: Buffer, at: number): [number: number, next: number] {
  let number = 0
  for (let i = at; i < at + 8; i++) {
    const byte = bytes.readUInt8(i)
    number = number * 128 + (byte % 128)
    if (byte < 128) return [number, i + 1]
  }
  return [number * 256 + bytes.readUInt8(at + 8), at + 9]
}

/** The content of a row. What has no room in its page goes on in others, each of which names the next. */
function contentAt(pages: Map<number, Buffer>, page: Buffer, at: number, size: number): Buffer {
  if (size > pages.size * pageSize) throw new RangeError('The content is longer than the file')
  const most = pageSize - 35
  const least = Math.floor(((pageSize - 12) * 32) / 255) - 23
  const fitting = least + ((size - least) % (pageSize - 4))
  const here = size <= most ? size : fitting <= most ? fitting : least
  const parts = [page.subarray(at, at + here)]
  let missing = size - here
  for (let next = missing && page.readUInt32BE(at + here); missing > 0;) {
    const more = pages.get(next)
    if (!more) throw new RangeError('The content ends too early')
    parts.push(more.subarray(4, 4 + missing))
    missing -= pageSize - 4
    next = more.readUInt32BE(0)
  }
  return Buffer.concat(parts)
}

export type Column = Buffer | number | null

const integerSizes = [0, 1, 2, 3, 4, 6, 8]

/** The columns of a row: how long each is stands at the beginning, for all of them. */
function columnsOf(content: Buffer): Column[] {
  const columns: Column[] = []
  let [valueAt, at] = numberAt(content, 0)
  const end = valueAt
  while (at < end) {
    const [type, next] = numberAt(content, at)
    at = next
    const size = type >= 12 ? (type - 12) >> 1 : type === 7 ? 8 : (integerSizes[type] ?? 0)
    const value = content.subarray(valueAt, valueAt + size)
    if (value.length < size) throw new RangeError('A column ends too early')
    valueAt += size
    if (type >= 12) columns.push(value)
    else if (type === 7) columns.push(value.readDoubleBE())
    else if (type === 6) columns.push(Number(value.readBigInt64BE()))
    else if (size) columns.push(value.readIntBE(0, size))
    else columns.push(type ? type - 8 : null)
  }
  return columns
}

/** All rows that can still be read, in no order: the number of each, and its columns. The format may be damaged. */
export function salvage(file: string): { format: number; rows: [id: number, ...Column[]][] } {
  const pages = pagesOf(file)
  const rows: [number, ...Column[]][] = []
  for (const [number, page] of pages) {
    const head = number === 1 ? headSize : 0
    if (page.length < pageSize || page[head] !== rowsFollow) continue
    const count = page.readUInt16BE(head + 3)
    for (let i = 0; i < count; i++)
      try {
        const [size, idAt] = numberAt(page, page.readUInt16BE(head + 8 + 2 * i))
        const [id, at] = numberAt(page, idAt)
        rows.push([id, ...columnsOf(contentAt(pages, page, at, size))])
      } catch (failure) {
        // It lay where the damage is.
        if (!(failure instanceof RangeError)) throw failure
      }
  }
  const head = pages.get(1)
  return { format: head?.length === pageSize ? head.readUInt32BE(formatAt) : 0, rows }
}
