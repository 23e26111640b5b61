import { existsSync, writeFileSync } from 'node:fs'
import Connection from 'libsql'
import { putAside } from './aside.ts'

/** A part of a slice as JSON: a list in it, or under no name all the rest. */
export interface Text {
  slice: string
  version: number
  list: string
  text: string
}

/** A long text lies on disk in pieces. */
interface Piece extends Text {
  number: number
}

/** What grows at its end, as most lists do, costs the last piece each time, however long it is. */
const pieceLength = 65_536

const isSecondHalf = (code: number) => code >= 0xdc00 && code < 0xe000

function cut(text: string): string[] {
  const pieces: string[] = []
  for (let start = 0, end; start < text.length; start = end) {
    end = start + pieceLength
    // Some characters are made of two halves, which can't be written apart.
    if (isSecondHalf(text.charCodeAt(end))) end++
    pieces.push(text.slice(start, end))
  }
  return pieces
}

const codeOf = (failure: unknown) => (failure as { code?: string }).code ?? ''

export const isInUse = (failure: unknown) => codeOf(failure) === 'SQLITE_BUSY'

const isDamage = (failure: unknown) => /^SQLITE_(NOTADB|CORRUPT|CONSTRAINT)/.test(codeOf(failure))

/** Fails unless the file can be read from end to end. */
const check = `
  CREATE TEMP TABLE findings (finding CHECK (finding = 'ok'));
  INSERT INTO findings SELECT quick_check FROM pragma_quick_check;
  DROP TABLE findings`

/** A server that is just closing is waited for, in milliseconds. */
const patience = 1000

function connect(file: string): Connection.Database {
  // It holds secrets.
  if (!existsSync(file)) writeFileSync(file, '', { mode: 0o600 })
  const database = new Connection(file)
  try {
    database.exec(`PRAGMA busy_timeout = ${patience}`)
    // Nobody else gets in until this server ends, however it ends.
    database.exec('PRAGMA locking_mode = EXCLUSIVE')
    database.exec('PRAGMA journal_mode = WAL')
    // What is written outlives a power cut.
    database.exec('PRAGMA synchronous = FULL')
    database.exec(
      'CREATE TABLE IF NOT EXISTS pieces (slice, version, list, number, text, PRIMARY KEY (slice, version, list, number))',
    )
    database.exec(check)
    return database
  } catch (failure) {
    database.close()
    throw failure
  }
}

/** What can still be read of a damaged file. */
function remains(file: string): Piece[] {
  const database = new Connection(file)
  const read = (query: string, ...values: unknown[]): Piece[] => {
    try {
      return database.prepare(query).all(...values) as Piece[]
    } catch {
      return []
    }
  }
  return read('SELECT slice, version, list, number FROM pieces').flatMap(({ slice, version, list, number }) =>
    read(`SELECT * FROM pieces WHERE ${place}`, slice, version, list, number),
  )
}

const place = 'slice = ? AND version = ? AND list = ? AND number = ?'

/** The file in which an office keeps its slices, open for nobody else. */
export class Database {
  readonly #connection: Connection.Database

  constructor(file: string) {
    try {
      this.#connection = connect(file)
    } catch (failure) {
      if (!isDamage(failure)) throw failure
      const aside = putAside(file)
      const pieces = remains(aside)
      console.warn(`${file} is damaged and has been put aside as ${aside}. What it still holds has been saved.`)
      this.#connection = connect(file)
      this.#change(({ put }) => pieces.forEach(put))
    }
  }

  /** The slices that are there. */
  slices(): string[] {
    return this.#connection.prepare('SELECT DISTINCT slice FROM pieces').pluck().all() as string[]
  }

  /** A slice as it was last written by a server that knew no later version, each of its lists by name. */
  read(slice: string, version: number): { version: number; texts: Map<string, string> } | undefined {
    const newest = 'SELECT MAX(version) FROM pieces WHERE slice = ? AND version <= ?'
    const query = `SELECT * FROM pieces WHERE slice = ? AND version = (${newest}) ORDER BY list, number`
    const pieces = this.#connection.prepare(query).all(slice, slice, version) as Piece[]
    if (!pieces.length) return
    const texts = new Map<string, string>()
    for (const { list, text } of pieces) texts.set(list, (texts.get(list) ?? '') + text)
    return { version: pieces[0].version, texts }
  }

  /** Writes all or nothing. Each text comes with the one that lies there now, as far as there is one. */
  write(texts: (Text & { before?: string })[]) {
    this.#change(({ put, drop }) => {
      for (const { text, before = '', ...where } of texts) {
        const old = cut(before)
        const pieces = cut(text)
        for (const [number, text] of pieces.entries()) if (text !== old[number]) put({ ...where, number, text })
        for (let number = pieces.length; number < old.length; number++) drop({ ...where, number })
      }
    })
  }

  #change(make: (tools: Record<'put' | 'drop', (piece: Omit<Piece, 'text'> & { text?: string }) => void>) => void) {
    const insert = this.#connection.prepare('REPLACE INTO pieces VALUES (?, ?, ?, ?, ?)')
    const remove = this.#connection.prepare(`DELETE FROM pieces WHERE ${place}`)
    this.#connection.exec('BEGIN')
    try {
      make({
        put: ({ slice, version, list, number, text }) => void insert.run(slice, version, list, number, text),
        drop: ({ slice, version, list, number }) => void remove.run(slice, version, list, number),
      })
      this.#connection.exec('COMMIT')
    } catch (failure) {
      // A full disk has ended the transaction already.
      if (this.#connection.inTransaction) this.#connection.exec('ROLLBACK')
      throw failure
    }
  }

  close() {
    // The connection lives on for as long as the memory of its statements does, so it has to let go of the file itself.
    this.#connection.exec('PRAGMA journal_mode = DELETE')
    this.#connection.exec('PRAGMA locking_mode = NORMAL')
    this.#connection.exec('SELECT number FROM pieces')
    this.#connection.close()
  }
}
