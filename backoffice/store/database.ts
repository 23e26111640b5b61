import { isUtf8 } from 'node:buffer'
import { existsSync, writeFileSync } from 'node:fs'
import Connection from 'libsql'
import { putAside } from './aside.ts'
import { salvage, type Column } from './salvage.ts'

/** A record of a slice as JSON. */
export interface Row {
  /** The number of the row in the file. */
  id: number
  slice: string
  /** The name of the list that has the record; empty for records that are in no list. */
  list: string
  /** The position in the list, or the name in the slice. Positions may have gaps. */
  key: number | string
  text: string
  /** Whether the bytes of the row are damaged: they are no valid UTF-8. */
  isBroken?: boolean
}

const codeOf = (failure: unknown) => (failure as { code?: string }).code ?? ''

export const isInUse = (failure: unknown) => codeOf(failure) === 'SQLITE_BUSY'

export const isFull = (failure: unknown) => /^(SQLITE_FULL|ENOSPC)/.test(codeOf(failure))

/** The file was removed or moved while it was open. */
export const isGone = (failure: unknown) => codeOf(failure) === 'SQLITE_READONLY_DBMOVED'

const isDamage = (failure: unknown) => /^SQLITE_(NOTADB|CORRUPT|CONSTRAINT)/.test(codeOf(failure))

/** The file has a format that this release can't read: a newer one, or one from before the first release. */
export class OtherRelease extends Error {
  constructor(file: string) {
    super(`${file} is from another release of the app. Start that one, or move the file away to begin anew.`)
  }
}

/**
 * Each step brings a file to the next format. The first step makes the table in an empty file. Users have files of every
 * format, so a step is never changed: add another one for what the `upgrade` of a slice can't do. Some texts may be damaged;
 * check them with `json_valid`.
 */
export const steps = [
  'CREATE TABLE records (id INTEGER PRIMARY KEY, slice, list, key, text)',

  // Returns that were agreed to without an address: the clock agrees to them again, with an address or without a return.
  `UPDATE records SET text = json_set(json_remove(text, '$.returnTo'), '$.state', 'asked', '$.due', unixepoch())
  WHERE slice = 'trade' AND list = 'cases' AND CASE WHEN json_valid(text)
    THEN text ->> '$.state' = 'agreed' AND text ->> '$.returnTo.address' = '' END`,

  // New shops had the name and the phone number from the merchant's papers. Shops that still have this name get the one of
  // the account.
  `WITH
    sound AS MATERIALIZED (
      SELECT * FROM records WHERE slice IN ('shelves', 'merchant-applications', 'users') AND json_valid(text)),
    papers AS MATERIALIZED (
      SELECT text ->> 'uid' AS uid, text ->> 'name' AS person, text ->> 'company_name' AS company
      FROM sound WHERE slice = 'merchant-applications' AND list = 'all'),
    users AS MATERIALIZED (SELECT text ->> 'uid' AS uid, text ->> 'username' AS username FROM sound WHERE slice = 'users')
  UPDATE records SET text = json_set(shop.text, '$.name', username || '的店铺', '$.mobile', '')
  FROM sound AS shop, papers JOIN users USING (uid)
  WHERE records.id = shop.id AND shop.slice = 'shelves' AND shop.list = 'opened'
    AND shop.text ->> 'id' = CAST(9000000 + uid AS TEXT)
    AND shop.text ->> 'name' = iif(company <> '', company, person || '的店铺')`,
]

/**
 * Fails unless the whole file can be read. Prepare no statement before this check: the statement would keep a damaged file
 * open, and later remove the log of the new file in its place.
 */
const check = `
  CREATE TEMP TABLE findings (finding CHECK (finding = 'ok'));
  INSERT INTO findings SELECT quick_check FROM pragma_quick_check;
  DROP TABLE findings`

/** How long to wait for another server that is closing, in milliseconds. */
const lockTimeout = 1000

function connect(file: string): Connection.Database {
  // The file has secrets, so only its owner may read it.
  if (!existsSync(file)) writeFileSync(file, '', { mode: 0o600 })
  const database = new Connection(file)
  try {
    database.exec(`PRAGMA busy_timeout = ${lockTimeout}`)
    // The lock ends with this process, also when it is killed.
    database.exec('PRAGMA locking_mode = EXCLUSIVE')
    database.exec('PRAGMA journal_mode = WAL')
    // Written records survive a power cut.
    database.exec('PRAGMA synchronous = FULL')
    // Removed records are overwritten, so that `salvage` doesn't find them in a damaged file.
    database.exec('PRAGMA secure_delete = ON')
    database.exec(check)
    return database
  } catch (failure) {
    database.close()
    throw failure
  }
}

function inTransaction(connection: Connection.Database, change: () => void) {
  connection.exec('BEGIN')
  try {
    change()
    connection.exec('COMMIT')
  } catch (failure) {
    // When the disk is full, the database has ended the transaction itself.
    if (connection.inTransaction) connection.exec('ROLLBACK')
    throw failure
  }
}

const format = 'SELECT user_version, (SELECT count(*) FROM sqlite_schema) FROM pragma_user_version'

/** Runs the steps that a file still needs. Returns false if the file has an unknown format. */
function bringTo(last: number, connection: Connection.Database): boolean {
  const [first, tables] = connection.prepare(format).raw().get() as [number, number]
  if (first > last || (!first && tables)) return false
  for (let next = first; next < last; next++)
    inTransaction(connection, () => connection.exec(`${steps[next]}; PRAGMA user_version = ${next + 1}`))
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

/** The number of rows in one query. Reading single rows takes far longer. */
const rowsPerQuery = 1000

/**
 * The library crashes when it reads a text with damaged bytes. So this query returns the bytes of all texts in one blob, and
 * the length of each.
 */
const reading = `
  SELECT
    CAST(group_concat(concat(slice, list, key, text), '') AS BLOB),
    json_group_array(json_array(id, iif(typeof(key) = 'integer', key, NULL),
      octet_length(slice), octet_length(list), octet_length(key), octet_length(text)))
  FROM (SELECT * FROM records WHERE id > ? ORDER BY id LIMIT ${rowsPerQuery})`

type Place = [id: number, number: number | null, ...lengths: number[]]

/** The file with the slices of an office. No other process can open it meanwhile. */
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

  /**
   * Stores the records that were found in a damaged file. The file also gives rows of other tables. The rows of records have
   * `null` in their first column, because SQLite keeps their id outside the row.
   */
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

  /** Writes and removes rows in one transaction. */
  write(rows: Row[], gone: number[] = []) {
    const put = this.#connection.prepare('REPLACE INTO records VALUES (?, ?, ?, ?, ?)')
    const remove = this.#connection.prepare('DELETE FROM records WHERE id = ?')
    inTransaction(this.#connection, () => {
      for (const { id, slice, list, key, text } of rows)
        put.run(id, slice, list, typeof key === 'number' ? BigInt(key) : key, text)
      for (const id of gone) remove.run(id)
    })
  }

  close() {
    // The library closes the file only after its statements were garbage-collected. Another server may need it before, so the
    // lock and the log are released here.
    this.#connection.exec('PRAGMA journal_mode = DELETE')
    this.#connection.exec('PRAGMA locking_mode = NORMAL')
    this.#connection.exec('SELECT id FROM records LIMIT 1')
    this.#connection.close()
  }
}
