import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { slices, type Keeper, type Office, type Slice } from '../office.ts'
import { writeAside } from './aside.ts'
import { Database, isFull, isInUse, type Row } from './database.ts'
import { Records } from './records.ts'
import { sortOut } from './sound.ts'

export { isFull, isGone, OtherRelease } from './database.ts'

/** Another server has the folder open. */
export class InUse extends Error {
  /** @param address Where that server is; empty while it is still starting. */
  constructor(readonly address: string) {
    super(`The app is open already${address && ` at ${address}`}.`)
  }
}

/**
 * Keeps an office in a folder. What a request changes is on disk before its reply goes out; whatever can't be used any
 * more is put aside, and told.
 */
export class Store implements Keeper {
  readonly #office: Office
  readonly #folder: string
  readonly #database: Database
  /** Where this server says how it is reached. */
  readonly #addressFile: string
  /** How to get the rows of slices that aren't in the office. */
  readonly #unread = new Map<string, () => Row[]>()
  /** The slices of the office as they are on disk. */
  readonly #written = new Map<string, Records>()

  /** Throws `InUse` when another server has the folder open. */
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
    // Whatever there is to tell is told now, not in the middle of somebody's day. And what an office begins with is made now:
    // later it would tell of what has happened since.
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

  /** Tells others who would like to start here where this server is. */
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
    const { sound, senseless } = sortOut(records.slice, empty?.() ?? start(this.#office))
    const useless = [...records.unreadable, ...senseless]
    if (useless.length) {
      const file = writeAside(this.#folder, name, useless)
      console.warn(`Some records of "${name}" made no sense. They have been put aside as ${file}.`)
    }
    if (sound) upgrade?.(sound)
    return sound
  }

  write(names: Iterable<string>) {
    const { data } = this.#office
    const changed: string[] = []
    const rows: Row[] = []
    const gone: number[] = []
    for (const slice of names) {
      // A slice may have been looked up in another office, such as the one in which the past is played.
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
      // Nobody may go on with what would be gone at the next start: the slices are read anew.
      for (const slice of changed) {
        delete data[slice]
        this.#unread.set(slice, () => this.#database.rows(slice))
      }
      throw failure
    }
  }

  /** Lets others open the folder. What the office still does goes with it. */
  close() {
    this.write(Object.keys(this.#office.data))
    this.#office.keeper = undefined
    this.#database.close()
    rmSync(this.#addressFile, { force: true })
  }
}
