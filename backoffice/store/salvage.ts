import { existsSync, readFileSync } from 'node:fs'

/*
 * Reads the rows of a damaged database file, which the library can't open any more. The file consists of pages of one size.
 * Each page with rows can be read by itself, without the file header and without the tree of pages.
 */

const pageSize = 4096
const headSize = 100
const formatAt = 60
/** The first byte of a page with rows. */
const rowsFollow = 13

/** The write-ahead log (`-wal`) has the latest changes of a killed server: a header, then pages with a header each. */
const [logHeadSize, pageHeadSize] = [32, 24]

/** The pages of a file by number, as they were after the last complete transaction. */
function pagesOf(file: string): Map<number, Buffer> {
  const pages = new Map<number, Buffer>()
  const bytes = readFileSync(file)
  for (let at = 0; at < bytes.length; at += pageSize) pages.set(at / pageSize + 1, bytes.subarray(at, at + pageSize))

  const log = existsSync(`${file}-wal`) ? readFileSync(`${file}-wal`) : Buffer.alloc(0)
  let written: [number, Buffer][] = []
  for (let at = logHeadSize; at + pageHeadSize + pageSize <= log.length; at += pageHeadSize + pageSize) {
    // Another salt: the rest of the log is from an earlier use.
    if (log.compare(log, 16, 24, at + 8, at + 16)) break
    written.push([log.readUInt32BE(at), log.subarray(at + pageHeadSize, at + pageHeadSize + pageSize)])
    const isCommit = log.readUInt32BE(at + 4) > 0
    if (!isCommit) continue
    for (const [number, page] of written) pages.set(number, page)
    written = []
  }
  return pages
}

/** Reads a number of variable length, 1 to 9 bytes. Returns it with the position after it. */
function numberAt(bytes: Buffer, at: number): [number: number, next: number] {
  let number = 0
  for (let i = at; i < at + 8; i++) {
    const byte = bytes.readUInt8(i)
    number = number * 128 + (byte % 128)
    if (byte < 128) return [number, i + 1]
  }
  return [number * 256 + bytes.readUInt8(at + 8), at + 9]
}

/** The content of a row. Long rows continue on other pages; each of those begins with the number of the next. */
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

/** The columns of a row. The content begins with the types and lengths of all columns. */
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

/** All rows that can still be read, in no order. `format` is the number in the file header, which may be damaged. */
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
        // The row is damaged.
        if (!(failure instanceof RangeError)) throw failure
      }
  }
  const head = pages.get(1)
  return { format: head?.length === pageSize ? head.readUInt32BE(formatAt) : 0, rows }
}
