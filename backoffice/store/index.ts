import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { slices, type Keeper, type Office, type Slice } from '../office.ts'
import { writeAside } from './aside.ts'
import { Database, isFull, isInUse, type Row } from './database.ts'
import { Records } from './records.ts'
import { validate } from './validate.ts'

export { isFull, isGone, OtherRelease } from './database.ts'

/** Another server uses the folder. */
export class InUse extends Error {
  /** @param address The address of that server; empty while it starts. */
  constructor(readonly address: string) {
    super(`The app is open already${address && ` at ${address}`}.`)
  }
}

/**
 * Stores the slices of an office in a folder. The changes of a request are on disk before its reply is sent. Damaged
 * records are moved aside, with a message on the console.
 */
export class Store implements Keeper {
  readonly #office: Office
  readonly #folder: string
  readonly #database: Database
  /** The file with the address of this server, for a second one that is started by mistake. */
  readonly #addressFile: string
  /** Reads the rows of slices that the office hasn't loaded yet. */
  readonly #unread = new Map<string, () => Row[]>()
  /** The records of the loaded slices as they are on disk. */
  readonly #written = new Map<string, Records>()

  /** Throws `InUse` when another server uses the folder. */
  constructor(office: Office, folder: string) {
    this.#office = office
    this.#folder = folder
    this.#addressFile = join(folder, 'address')
    mkdirSync(folder, { recursive: true })
    this.#database = this.#open()
    rmSync(this.#addressFile, { force: true })
    const found = new Map<string, Row[]>()
    for (const row of this.#database.rows()) if (!found.get(row.slice)?.push(row)) found.set(row.slice, [row])
    for (const [slice, rows] of found) this.#unread.set(slice, () => rows)

    office.keeper = this
    // All slices are read now, so that damage is reported at the start. The records of the first day are made now, too: made
    // later, they would depend on what has happened since.
    const names = [...slices.keys()]
    for (const name of names) slices.get(name)!(office)
    this.write(names)
  }

  #open() {
    try {
      return new Database(join(this.#folder, 'office.db'))
    } catch (failure) {
      if (!isInUse(failure)) throw failure
      throw new InUse(existsSync(this.#addressFile) ? readFileSync(this.#addressFile, 'utf8') : '')
    }
  }

  /** Stores the address of this server. A second server that is started in the same folder prints it. */
  announce(address: string) {
    try {
      writeFileSync(this.#addressFile, address)
    } catch (failure) {
      if (!isFull(failure)) throw failure
      console.warn('The disk is full. Nothing can be changed in the app until there is room again.')
    }
  }

  read<T extends object>(name: string, { start, empty, upgrade }: Slice<T>): T | undefined {
    const rows = this.#unread.get(name)?.() ?? []
    this.#unread.delete(name)
    const records = new Records(rows)
    this.#written.set(name, records)
    if (!rows.length) return
    const { valid, rejected } = validate(records.slice, empty?.() ?? start(this.#office))
    const damaged = [...records.unreadable, ...rejected]
    if (damaged.length) {
      const file = writeAside(this.#folder, name, damaged)
      console.warn(`Some records of "${name}" were damaged. They are now in ${file}.`)
    }
    if (valid) upgrade?.(valid)
    return valid
  }

  write(names: Iterable<string>) {
    const { data } = this.#office
    const changed: string[] = []
    const rows: Row[] = []
    const gone: number[] = []
    for (const slice of names) {
      // The request may have used the slice of another office, such as the one that plays the past.
      if (!data[slice]) continue
      if (!this.#written.has(slice)) this.#written.set(slice, new Records())
      const changes = this.#written.get(slice)!.changes(data[slice], this.#database.newId)
      if (!changes.rows.length && !changes.gone.length) continue
      changed.push(slice)
      for (const row of changes.rows) rows.push({ ...row, slice })
      for (const id of changes.gone) gone.push(id)
    }
    if (!changed.length) return
    try {
      this.#database.write(rows, gone)
    } catch (failure) {
      // Changes that aren't on disk would be lost at the next start. So they are undone now: the slices are read again.
      for (const slice of changed) {
        delete data[slice]
        this.#unread.set(slice, () => this.#database.rows(slice))
      }
      throw failure
    }
  }

  /** Writes all changes and releases the folder. Later changes of the office are not stored. */
  close() {
    this.write(Object.keys(this.#office.data))
    this.#office.keeper = undefined
    this.#database.close()
    rmSync(this.#addressFile, { force: true })
  }
}
