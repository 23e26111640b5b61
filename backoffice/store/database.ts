import { existsSync, writeFileSync } from 'node:fs'
import Connection from 'libsql'
import { putAside } from './aside.ts'

/** A slice as it lies on disk. */
export interface Row {
  name: string
  version: number
  /** JSON. */
  text: string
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
    database.exec('CREATE TABLE IF NOT EXISTS slices (name, version, text, PRIMARY KEY (name, version))')
    database.exec(check)
    return database
  } catch (failure) {
    database.close()
    throw failure
  }
}

/** What can still be read of a damaged file. */
function remains(file: string): Row[] {
  const database = new Connection(file)
  const read = (query: string, ...values: unknown[]): Row[] => {
    try {
      return database.prepare(query).all(...values) as Row[]
    } catch {
      return []
    }
  }
  return read('SELECT name, version FROM slices').flatMap(({ name, version }) =>
    read('SELECT name, version, text FROM slices WHERE name = ? AND version = ?', name, version),
  )
}

/** The file in which an office keeps its slices, open for nobody else. */
export class Database {
  readonly #connection: Connection.Database

  constructor(file: string) {
    try {
      this.#connection = connect(file)
    } catch (failure) {
      if (!isDamage(failure)) throw failure
      const aside = putAside(file)
      const rows = remains(aside)
      console.warn(
        `${file} is damaged and has been put aside as ${aside}. ${rows.length} of its slices could be saved.`,
      )
      this.#connection = connect(file)
      this.write(rows)
    }
  }

  /** The slices that are there. */
  names(): string[] {
    return this.#connection.prepare('SELECT DISTINCT name FROM slices').pluck().all() as string[]
  }

  /** A slice as it was last written by a server that knew no later version. */
  read(name: string, version: number): Row | undefined {
    const newest = 'SELECT name, version, text FROM slices WHERE name = ? AND version <= ? ORDER BY version DESC'
    return this.#connection.prepare(newest).get(name, version) as Row | undefined
  }

  /** Writes all or nothing. */
  write(rows: Row[]) {
    this.#connection.exec('BEGIN')
    try {
      const put = this.#connection.prepare('REPLACE INTO slices VALUES (?, ?, ?)')
      for (const { name, version, text } of rows) put.run(name, version, text)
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
    this.#connection.exec('SELECT name FROM slices')
    this.#connection.close()
  }
}
