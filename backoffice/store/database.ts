import { isUtf8 } from 'node:buffer'
import { existsSync, writeFileSync } from 'node:fs'
import Connection from 'libsql'
import { putAside } from './aside.ts'
import { salvage, type Column } from './salvage.ts'

/** A record of a slice as JSON. */
export interface Row {
  /** The row's own number in the file. */
  id: number
  slice: string
  /** The list in which the record stands; no name for what a slice holds besides lists. */
  list: string
  /** Its place in the list, or its name in the slice. */
  key: number | string
  text: string
  /** Its bytes are no text any more, only something like it. */
  isBroken?: boolean
}

const codeOf = (failure: unknown) => (failure as { code?: string }).code ?? ''

export const isInUse = (failure: unknown) => codeOf(failure) === 'SQLITE_BUSY'

export const isFull = (failure: unknown) => /^(SQLITE_FULL|ENOSPC)/.test(codeOf(failure))

const isDamage = (failure: unknown) => /^SQLITE_(NOTADB|CORRUPT|CONSTRAINT)/.test(codeOf(failure))

/** Raised when the records of earlier releases can't be used any more. */
const format = 1

/** Fails unless the file is of this format and can be read from end to end. */
const check = `
  CREATE TEMP TABLE findings (format CONSTRAINT format CHECK (format = ${format}), finding CHECK (finding = 'ok'));
  INSERT INTO findings (format) SELECT user_version FROM pragma_user_version;
  INSERT INTO findings (finding) SELECT quick_check FROM pragma_quick_check;
  DROP TABLE findings`

const isOfOtherFormat = (failure: unknown) => /constraint failed: format$/.test((failure as Error).message)

/** A server that is just closing is waited for, in milliseconds. */
const patience = 1000

function connect(file: string): Connection.Database {
  const isNew = !existsSync(file)
  // It holds secrets.
  if (isNew) writeFileSync(file, '', { mode: 0o600 })
  const database = new Connection(file)
  try {
    database.exec(`PRAGMA busy_timeout = ${patience}`)
    // Nobody else gets in until this server ends, however it ends.
    database.exec('PRAGMA locking_mode = EXCLUSIVE')
    database.exec('PRAGMA journal_mode = WAL')
    // What is written outlives a power cut.
    database.exec('PRAGMA synchronous = FULL')
    // What was removed can't come back when a damaged file is salvaged.
    database.exec('PRAGMA secure_delete = ON')
    if (isNew) database.exec(`PRAGMA user_version = ${format}`)
    database.exec(check)
    database.exec('CREATE TABLE IF NOT EXISTS records (id INTEGER PRIMARY KEY, slice, list, key, text)')
    return database
  } catch (failure) {
    database.close()
    throw failure
  }
}

const textOf = (column: Column) => column?.toString() ?? ''

function rowOf([id, slice, list, key, text]: Column[]): Row {
  const isBroken = [slice, list, key, text].some((column) => Buffer.isBuffer(column) && !isUtf8(column))
  return {
    ...{ id: Number(id), slice: textOf(slice), list: textOf(list) },
    ...{ key: typeof key === 'number' ? key : textOf(key), text: textOf(text), isBroken },
  }
}

/** So many rows are read at once: one after the other takes far longer. */
const atOnce = 1000

/**
 * The library ends the process at a text whose bytes are damaged. So texts come as bytes, all in one, and beside them how
 * long each of them is.
 */
const reading = `
  SELECT
    CAST(group_concat(concat(slice, list, key, text), '') AS BLOB),
    json_group_array(json_array(id, iif(typeof(key) = 'integer', key, NULL),
      octet_length(slice), octet_length(list), octet_length(key), octet_length(text)))
  FROM (SELECT * FROM records WHERE id > ? ORDER BY id LIMIT ${atOnce})`

type Place = [id: number, number: number | null, ...lengths: number[]]

/** The file in which an office keeps its slices, open for nobody else. */
export class Database {
  readonly #connection: Connection.Database
  #lastId = 0

  constructor(file: string) {
    try {
      this.#connection = connect(file)
    } catch (failure) {
      if (!isDamage(failure)) throw failure
      const aside = putAside(file)
      this.#connection = connect(file)
      if (isOfOtherFormat(failure)) {
        console.warn(`${file} is from another release of the app and has been put aside as ${aside}.`)
      } else {
        this.#save(salvage(aside))
        console.warn(`${file} is damaged and has been put aside as ${aside}. What it still holds has been saved.`)
      }
    }
    const [last] = this.#connection.prepare('SELECT MAX(id) FROM records').raw().get() as [number | null]
    this.#lastId = last ?? 0
  }

  /** Takes in the records among the rows of a damaged file. Their number is a column, too, which is empty. */
  #save(rows: [id: number, ...Column[]][]) {
    const found = rows.filter(([, number]) => number === null).sort(([one], [other]) => one - other)
    this.write(found.map(([, , ...columns], place) => rowOf([place + 1, ...columns])))
  }

  /** The number for a new row. */
  newId = () => ++this.#lastId

  /** All rows, or those of one slice. */
  rows(slice?: string): Row[] {
    const read = this.#connection.prepare(reading).raw()
    const rows: Row[] = []
    for (let places: Place[] = [], last = 0; ; last = places.at(-1)![0]) {
      const [bytes, found] = read.get(last) as [Buffer | null, string]
      places = JSON.parse(found)
      if (!bytes) break
      let at = 0
      for (const [id, number, ...lengths] of places) {
        const [slice, list, key, text] = lengths.map((length) => bytes.subarray(at, (at += length)))
        rows.push(rowOf([id, slice, list, number ?? key, text]))
      }
    }
    return slice === undefined ? rows : rows.filter((row) => row.slice === slice)
  }

  /** Writes all or nothing. */
  write(rows: Row[], gone: number[] = []) {
    const put = this.#connection.prepare('REPLACE INTO records VALUES (?, ?, ?, ?, ?)')
    const remove = this.#connection.prepare('DELETE FROM records WHERE id = ?')
    this.#connection.exec('BEGIN')
    try {
      for (const { id, slice, list, key, text } of rows)
        put.run(id, slice, list, typeof key === 'number' ? BigInt(key) : key, text)
      for (const id of gone) remove.run(id)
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
    this.#connection.exec('SELECT id FROM records LIMIT 1')
    this.#connection.close()
  }
}
