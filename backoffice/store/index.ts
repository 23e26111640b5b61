import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { slices, type Keeper, type Office, type Slice } from '../office.ts'
import { putAside, writeAside } from './aside.ts'
import { Database, isInUse } from './database.ts'
import { sortOut } from './sound.ts'
import { parse, sliceOf, textsOf } from './texts.ts'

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
  /** The slices as they are on disk, each list by name. */
  readonly #written = new Map<string, Map<string, string>>()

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
    const names = this.#database.slices().filter((name) => slices.has(name))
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
    const known = this.#database.slices()
    const found = Object.entries(Object(old?.data)).filter(([slice]) => !known.includes(slice))
    this.#database.write(found.map(([slice, data]) => ({ slice, version: 1, list: '', text: JSON.stringify(data) })))
    const outcome = found.length ? 'has been taken over' : 'held nothing new'
    console.warn(`The file of an older server ${outcome}. It lies now in ${putAside(file)}.`)
  }

  /** Tells others who would like to start here where this server is. */
  announce(address: string) {
    writeFileSync(this.#addressFile, address)
  }

  read<T extends object>(name: string, { start, empty, upgrade, version = 1 }: Slice<T>): T | undefined {
    const kept = this.#database.read(name, version)
    if (!kept) return
    // An older version stays as it is, for the server that knows no other.
    if (kept.version === version) this.#written.set(name, kept.texts)
    const { sound, senseless } = sortOut(sliceOf(kept.texts), empty?.() ?? start(this.#office))
    if (senseless.length) {
      const file = writeAside(this.#folder, name, senseless)
      console.warn(`Some records of "${name}" made no sense. They have been put aside as ${file}.`)
    }
    return sound && (upgrade?.(sound, this.#office, kept.version) ?? sound)
  }

  /** What of a slice isn't on disk as it is now. */
  #changes(slice: string, texts: Map<string, string>) {
    const { version } = slices.get(slice)!
    const written = this.#written.get(slice) ?? new Map<string, string>()
    return [...new Set([...texts.keys(), ...written.keys()])]
      .map((list) => ({ slice, version, list, text: texts.get(list) ?? '', before: written.get(list) }))
      .filter(({ text, before }) => text !== before)
  }

  write(names: Iterable<string>) {
    const { data } = this.#office
    // A slice may have been looked up in another office, such as the one in which the past is played.
    const used = [...names].filter((name) => data[name])
    const now = new Map(used.map((name) => [name, textsOf(data[name] as object)]))
    const changes = [...now].flatMap(([name, texts]) => this.#changes(name, texts))
    if (!changes.length) return
    try {
      this.#database.write(changes)
    } catch (failure) {
      // Nobody may go on with what would be gone at the next start: the slices are read anew.
      for (const { slice } of changes) delete data[slice]
      throw failure
    }
    for (const [name, texts] of now) this.#written.set(name, texts)
  }

  /** Lets others open the folder. */
  close() {
    this.write(Object.keys(this.#office.data))
    this.#database.close()
    rmSync(this.#addressFile, { force: true })
  }
}
