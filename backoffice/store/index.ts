import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { slices, type Keeper, type Office, type Slice } from '../office.ts'
import { putAside, writeAside } from './aside.ts'
import { Database, isInUse, type Row } from './database.ts'
import { sortOut } from './sound.ts'

/** Another server has the folder open. */
export class InUse extends Error {
  /** @param address Where that server is; empty while it is still starting. */
  constructor(readonly address: string) {
    super(`The app is open already${address && ` at ${address}`}.`)
  }
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return
  }
}

const row = (name: string, version: number, slice: unknown): Row => ({ name, version, text: JSON.stringify(slice) })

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
  /** The slices as they are on disk. */
  readonly #written = new Map<string, string>()

  /** Throws `InUse` when another server has the folder open. */
  constructor(office: Office, folder: string) {
    this.#office = office
    this.#folder = folder
    this.#addressFile = join(folder, 'address')
    mkdirSync(folder, { recursive: true })
    this.#database = this.#open()
    rmSync(this.#addressFile, { force: true })
    this.#takeOver(join(folder, 'office.json'))

    office.keeper = this
    // Whatever there is to tell is told now, not in the middle of somebody's day.
    const names = this.#database.names().filter((name) => slices.has(name))
    for (const name of names) slices.get(name)!.read(office)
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

  /** Takes in the one file that held everything before there was a database. */
  #takeOver(file: string) {
    if (!existsSync(file)) return
    const old = parse(readFileSync(file, 'utf8')) as { data?: object } | undefined
    const known = this.#database.names()
    const rows = Object.entries(Object(old?.data)).map(([name, slice]) => row(name, 1, slice))
    this.#database.write(rows.filter(({ name }) => !known.includes(name)))
    const outcome = rows.length ? 'has been taken over' : 'could not be read'
    console.warn(`The state of an older server ${outcome}. Its file is now ${putAside(file)}.`)
  }

  /** Tells others who would like to start here where this server is. */
  announce(address: string) {
    writeFileSync(this.#addressFile, address)
  }

  read<T extends object>(name: string, { start, upgrade, version = 1 }: Slice<T>): T | undefined {
    const row = this.#database.read(name, version)
    if (!row) return
    // An older version stays as it is, for the server that knows no other.
    if (row.version === version) this.#written.set(name, row.text)
    const { sound, senseless } = sortOut(parse(row.text) ?? row.text, start(this.#office))
    if (senseless.length) {
      const file = writeAside(this.#folder, name, senseless)
      console.warn(`Some records of "${name}" made no sense. They have been put aside as ${file}.`)
    }
    return sound && (upgrade?.(sound, this.#office, row.version) ?? sound)
  }

  write(names: Iterable<string>) {
    const changed: Row[] = []
    for (const name of names) {
      const now = row(name, slices.get(name)!.version, this.#office.data[name])
      if (now.text !== this.#written.get(name)) changed.push(now)
    }
    if (!changed.length) return
    try {
      this.#database.write(changed)
    } catch (failure) {
      // Nobody may go on with what would be gone at the next start: the slices are read anew.
      for (const { name } of changed) delete this.#office.data[name]
      throw failure
    }
    for (const { name, text } of changed) this.#written.set(name, text)
  }

  /** Lets others open the folder. */
  close() {
    this.write(Object.keys(this.#office.data))
    this.#database.close()
    rmSync(this.#addressFile, { force: true })
  }
}
