import { Faults } from './faults.ts'
import { inMemory, type Files } from './files.ts'
import { Phones, type PushMessage } from './partners/phones.ts'

/** A call that the app made, as journeys count them. */
export interface LoggedCall {
  endpoint: string
  /** Without passwords, tokens and the like. */
  fields: Record<string, string>
  time: number
}

const mostCalls = 5000

/**
 * The state of the back office: one for a running server, one for each test.
 *
 * Each module keeps its records in a slice of its own. A slice holds plain data only (records, lists, texts,
 * numbers), so that the whole state can be written to disk and read back.
 */
export class Office {
  /** What the slices hold, by name. */
  data: Record<string, unknown> = {}
  /** What comes with the source, by name; it is not written to disk. */
  readonly standing: Record<string, unknown> = {}

  /** Makes calls late, silent or refused. */
  readonly faults = new Faults()
  /** The calls that came, the oldest first. */
  readonly calls: LoggedCall[] = []
  /** Endpoints that the app called and nobody has written. */
  readonly missing: string[] = []
  /** What went wrong inside endpoints. */
  readonly failures: unknown[] = []
  /** How many requests of any kind have come. */
  requests = 0
  readonly phones = new Phones()

  #aheadBy = 0

  /** @param files Where uploaded pictures and videos are kept. */
  constructor(readonly files: Files = inMemory()) {}

  /** The office's own time in milliseconds; tests can move it. */
  now(): number {
    return Date.now() + this.#aheadBy
  }

  /** Moves the clock on by so many milliseconds. */
  advance(ms: number) {
    this.#aheadBy += ms
  }

  /** The office's time in whole seconds, as most records keep it. */
  seconds(): number {
    return Math.floor(this.now() / 1000)
  }

  /** The text messages that went out, the newest first. */
  get sms() {
    return this.phones.texts
  }

  /** Sends a push message to the phones on which a user is logged in. */
  push(user: { uid: number }, message: PushMessage) {
    this.phones.push(`u${user.uid}`, message)
  }

  log(call: LoggedCall) {
    this.calls.push(call)
    if (this.calls.length > mostCalls) this.calls.shift()
  }
}

/**
 * Declares a slice of the state. `start` makes what an office holds on its first day.
 *
 *     const carts = slice('carts', () => ({ lines: [] as CartLine[] }))
 *     carts(office).lines.push(line)
 */
export function slice<T extends object>(name: string, start: (office: Office) => T) {
  return (office: Office): T => (office.data[name] ??= start(office)) as T
}

/**
 * The same for what comes with the source, such as settings and page designs. It can change while the office is open,
 * and is as the source has it when the next one opens.
 */
export function standing<T extends object>(name: string, start: (office: Office) => T) {
  return (office: Office): T => (office.standing[name] ??= start(office)) as T
}
