import { AsyncLocalStorage } from 'node:async_hooks'
import { Faults } from './faults.ts'
import { inMemory, type Files } from './files.ts'
import { Groups } from './groups.ts'
import { Phones, type PushMessage } from './phones.ts'

/** A call of the app, as tests see it. */
interface LoggedCall {
  endpoint: string
  /** Without passwords, tokens and the like. */
  fields: Record<string, string>
  time: number
}

const mostFailures = 100

/** Stores the slices of an office between two starts of the server. */
export interface Keeper {
  /** The stored content of a slice; `undefined` if there is none. */
  read<T extends object>(name: string, slice: Slice<T>): T | undefined
  /** Writes the changes of these slices. If that fails, it throws, and undoes the changes in the office. */
  write(slices: Iterable<string>): void
}

interface Work {
  /** The slices that the request has used. Only these can have changed. */
  slices: Set<string>
  /** Resolves when the request has ended and its changes are written, or undone. */
  over: Promise<void>
}

/** The current request. */
const atHand = new AsyncLocalStorage<Work>()

const happenings: ((office: Office) => void)[] = []

/** Declares what happens as time passes. Runs every minute, before each request, and when a test moves the clock. */
export const asTimePasses = (happen: (office: Office) => void) => void happenings.push(happen)

/**
 * The state of the back office: one for a running server, one for each test.
 *
 * Each module keeps its records in a slice of its own. A slice holds plain data only (records, lists, texts,
 * numbers), so that the whole state can be written to disk and read back.
 */
export class Office {
  /** The content of the slices by name. */
  data: Record<string, unknown> = {}
  /** `undefined` in unit tests, which store nothing. */
  keeper?: Keeper
  /** The content of the unsaved slices by name. */
  readonly unsaved: Record<string, unknown> = {}

  /** Lets tests delay, lose or refuse calls. */
  readonly faults = new Faults()
  /** The calls of the app for tests, the oldest first. */
  readonly calls: LoggedCall[] = []
  /** True for a real server, which doesn't record calls. */
  isPublic = false
  /** Unknown endpoints that the app has called. */
  readonly missing: string[] = []
  /** The errors that endpoints have thrown. */
  readonly failures: unknown[] = []
  readonly phones = new Phones()
  readonly groups = new Groups()

  #aheadBy = 0
  /** Until then `letTimePass` does nothing, in the time of `performance.now()`. */
  stuckUntil = 0

  /** @param files Where uploaded pictures and videos are kept. */
  constructor(readonly files: Files = inMemory()) {}

  /** The time of the office in milliseconds. Tests can move it. */
  now(): number {
    return Date.now() + this.#aheadBy
  }

  /** Moves the clock forward by `ms` milliseconds. */
  advance(ms: number) {
    this.#aheadBy += ms
    this.catchUp()
  }

  /** Runs everything that is due. */
  catchUp() {
    for (const happen of happenings) happen(this)
  }

  /** Runs `act` with the clock set back to `moment`, in milliseconds. A moment in the future counts as now. */
  at<T>(moment: number, act: () => T): T {
    const aheadBy = this.#aheadBy
    this.#aheadBy = Math.min(moment - Date.now(), aheadBy)
    try {
      return act()
    } finally {
      this.#aheadBy = aheadBy
    }
  }

  /** The time in whole seconds, as most records have it. */
  seconds(): number {
    return Math.floor(this.now() / 1000)
  }

  /** The text messages that were sent, the newest first. */
  get sms() {
    return this.phones.texts
  }

  /** Sends a push message to the phones on which a user is logged in. */
  push(user: { uid: number }, message: PushMessage) {
    this.phones.push(`u${user.uid}`, message)
  }

  /** Prints an error, and keeps it for tests. */
  report(where: string, failure: unknown) {
    console.error(`${where} failed:`, failure)
    if (this.failures.length < mostFailures) this.failures.push(failure)
  }

  log(call: LoggedCall) {
    if (!this.isPublic) this.calls.push(call)
  }
}

/** Runs the work of a request, and then writes the slices that it has changed. */
export async function saveAfter(office: Office, work: () => Promise<void>) {
  const slices = new Set<string>()
  let end = () => {}
  const over = new Promise<void>((resolve) => (end = resolve))
  try {
    await atHand.run({ slices, over }, work)
    office.keeper?.write(slices)
  } finally {
    end()
  }
}

/**
 * Runs everything that is due. If the changes can't be written, they are undone, and the next try is a minute later, because
 * each try may notify phones.
 */
export async function letTimePass(office: Office) {
  if (performance.now() < office.stuckUntil) return
  try {
    await saveAfter(office, async () => office.catchUp())
  } catch (failure) {
    office.stuckUntil = performance.now() + 60_000
    office.report('time', failure)
  }
}

/** Runs `letTimePass` every minute, so that phones are notified in time. */
export const keepTime = (office: Office) => void setInterval(() => void letTimePass(office), 60_000).unref()

/** Resolves when the current request has ended and its changes are written, or undone. */
export const requestOver = async () => atHand.getStore()?.over

export interface Slice<T extends object> {
  /** Makes the content of the first day. */
  start: (office: Office) => T
  /** Like `start`, but without records. Only needed if `start` takes long. */
  empty?: () => T
  /** Adds what a new release needs to the stored content. Runs at each start of the server. */
  upgrade?: (kept: T) => void
}

/** The functions that read the slices, by name. */
export const slices = new Map<string, (office: Office) => object>()

/**
 * Declares a slice: a part of the state with a name of its own. `start` makes its content on the first day. Returns a
 * function that reads it for changes; `look` reads it without any.
 *
 *     const carts = slice('carts', () => ({ lines: [] as CartLine[] }))
 *     carts(office).lines.push(line)
 */
export function slice<T extends object>(name: string, start: Slice<T>['start'], changes: Omit<Slice<T>, 'start'> = {}) {
  if (slices.has(name)) throw new Error(`Two slices are called ${name}`)
  /** Reads the slice when nothing will be changed: it isn't written afterwards. */
  const look = (office: Office) =>
    (office.data[name] ??= office.keeper?.read(name, { start, ...changes }) ?? start(office)) as T
  const read = (office: Office) => {
    atHand.getStore()?.slices.add(name)
    return look(office)
  }
  slices.set(name, read)
  return Object.assign(read, { look })
}

/** Freezes a record that never changes again. Writing skips frozen records, so lists of them may grow for years. */
export function frozen<T extends object>(record: T): T {
  for (const part of Object.values(record)) if (part && typeof part === 'object') frozen(part)
  return Object.freeze(record)
}

const open = new WeakMap<object[], { length: number; records: object[] }>()

/** The records of a list that are not frozen. Remembers them between calls. Records may only be added at the end. */
export function unfrozen<T extends object>(list: T[]): T[] {
  const { length, records } = open.get(list) ?? { length: 0, records: [] }
  const left = [...(records as T[]), ...list.slice(length)].filter((record) => !Object.isFrozen(record))
  open.set(list, { length: list.length, records: left })
  return left
}

/**
 * Declares a part of the state that isn't stored, such as settings and page designs. It can be changed while the server
 * runs. At the next start it has the content of the source again.
 */
export function unsavedSlice<T extends object>(name: string, start: (office: Office) => T) {
  return (office: Office): T => (office.unsaved[name] ??= start(office)) as T
}
