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

/** Somebody has removed or moved the file while it was open. */
export const isGone = (failure: unknown) => codeOf(failure) === 'SQLITE_READONLY_DBMOVED'

const isDamage = (failure: unknown) => /^SQLITE_(NOTADB|CORRUPT|CONSTRAINT)/.test(codeOf(failure))

/** The file is newer than this release of the app, or older than the first one whose files are kept. */
export class OtherRelease extends Error {
  constructor(file: string) {
    super(`${file} is from another release of the app. Start that one, or move the file away to begin anew.`)
  }
}

/**
 * Each step brings a file to the next format, the first one an empty file. People have files of every format: what a slice's
 * `upgrade` can't do is a further step, and none is ever changed. Some texts may be damaged, as `json_valid` tells.
 */
export const steps = ['CREATE TABLE records (id INTEGER PRIMARY KEY, slice, list, key, text)']

/**
 * Fails unless the file can be read from end to end. Until that is known no statement may be prepared: it would keep the
 * file open, and later remove the log of the one that takes its place.
 */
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
    // What was removed can't come back when a damaged file is salvaged.
    database.exec('PRAGMA secure_delete = ON')
    database.exec(check)
    return database
  } catch (failure) {
    database.close()
    throw failure
  }
}

/** Does all of it or nothing. */
function whole(connection: Connection.Database, change: () => void) {
  connection.exec('BEGIN')
  try {
    change()
    connection.exec('COMMIT')
  } catch (failure) {
    // A full disk has ended the transaction already.
    if (connection.inTransaction) connection.exec('ROLLBACK')
    throw failure
  }
}

const format = 'SELECT user_version, (SELECT count(*) FROM sqlite_schema) FROM pragma_user_version'

/** Takes the steps that a file hasn't taken yet; false when no step leads on from where it is. */
function bringTo(last: number, connection: Connection.Database): boolean {
  const [first, tables] = connection.prepare(format).raw().get() as [number, number]
  if (first > last || (!first && tables)) return false
  for (let next = first; next < last; next++)
    whole(connection, () => connection.exec(`${steps[next]}; PRAGMA user_version = ${next + 1}`))
  return true
}

const textOf = (column: Column) => column?.toString() ?? ''

function rowOf([id, slice, list, key, text]: Column[]): Row {
  const isBroken = [slice, list, key, text].some((column) => Buffer.isBuffer(column) && !isUtf8(column))
  return {
    id: Number(id),
    slice: textOf(slice),
    list: textOf(list),
    key: typeof key === 'number' ? key : textOf(key),
    text: textOf(text),
    isBroken,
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
      const { format, rows } = salvage(aside)
      bringTo(steps[format - 1] ? format : steps.length, this.#connection)
      this.#save(rows)
      console.warn(`${file} is damaged and has been put aside as ${aside}. What it still holds has been saved.`)
    }
    if (!bringTo(steps.length, this.#connection)) {
      this.close()
      throw new OtherRelease(file)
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
    whole(this.#connection, () => {
      for (const { id, slice, list, key, text } of rows)
        put.run(id, slice, list, typeof key === 'number' ? BigInt(key) : key, text)
      for (const id of gone) remove.run(id)
    })
  }

  close() {
    // The connection lives on for as long as the memory of its statements does, so it has to let go of the file itself.
    this.#connection.exec('PRAGMA journal_mode = DELETE')
    this.#connection.exec('PRAGMA locking_mode = NORMAL')
    this.#connection.exec('SELECT id FROM records LIMIT 1')
    this.#connection.close()
  }
}
