import { AsyncLocalStorage } from 'node:async_hooks'
import os from 'node:os'
import { Faults } from './faults.ts'
import { inMemory, type Files } from './files.ts'
import { Groups } from './groups.ts'
import { Phones, type PushMessage } from './phones.ts'

/** A call that the app made, as journeys count them. */
interface LoggedCall {
  endpoint: string
  /** Without passwords, tokens and the like. */
  fields: Record<string, string>
  time: number
}

const mostFailures = 100

/** Who keeps the slices of an office from one start of the server to the next. */
export interface Keeper {
  /** What a slice held last. */
  read<T extends object>(name: string, slice: Slice<T>): T | undefined
  /** Writes those of the slices that have changed. When it can't, it throws, and they are as they were before. */
  write(slices: Iterable<string>): void
}

interface Work {
  /** The slices that it has used: only those can have changed by it. */
  slices: Set<string>
  /** Settles when it is over and what it has changed is kept, or lost. */
  over: Promise<void>
}

/** The request at hand. */
const atHand = new AsyncLocalStorage<Work>()

const happenings: ((office: Office) => void)[] = []

/** Declares what happens by itself as time passes. It runs before every request and whenever a test moves the clock. */
export const asTimePasses = (happen: (office: Office) => void) => void happenings.push(happen)

const hour = 60 * 60_000
const day = 24 * hour

/** How long the machine has been running, in milliseconds. Unlike `performance.now()` it counts the time of sleep. */
const uptime = () => os.uptime() * 1000

/**
 * The state of the back office: one for a running server, one for each test.
 *
 * Each module keeps its records in a slice of its own. A slice holds plain data only (records, lists, texts,
 * numbers), so that the whole state can be written to disk and read back.
 */
export class Office {
  /** What the slices hold, by name. */
  data: Record<string, unknown> = {}
  /** Without one the state goes with the office. */
  keeper?: Keeper
  /** What comes with the source, by name; it is not written to disk. */
  readonly unsaved: Record<string, unknown> = {}

  /** Makes calls late, silent or refused. */
  readonly faults = new Faults()
  /** The calls that came, the oldest first. */
  readonly calls: LoggedCall[] = []
  /** Where everybody may call, none is noted. */
  isPublic = false
  /** Endpoints that the app called and nobody has written. */
  readonly missing: string[] = []
  /** What went wrong inside endpoints. */
  readonly failures: unknown[] = []
  readonly phones = new Phones()
  readonly groups = new Groups()

  /** When the machine was started, according to its clock. */
  #started = Date.now() - uptime()
  /** Since when that clock has been in doubt, by `uptime`. */
  #doubted?: number
  /** Since when it hasn't been changed, by itself. */
  #steadySince = Date.now()
  /** Everything that is dated within this period happened later by so many milliseconds: the clock was behind. */
  correction?: { from: number; to: number; by: number }
  #aheadBy = 0
  /** Until then nothing happens by itself, by how long the process has run. Milliseconds. */
  stuckUntil = 0
  /** Whether the clock shows the present, and not a moment as of which something is done. */
  isPresent = true

  /** @param files Where uploaded pictures and videos are kept. */
  constructor(readonly files: Files = inMemory()) {}

  /**
   * What the machine's clock shows. When it leaps by more than a month, time goes on as it was for two hours: most clocks are
   * put right by then, and nothing that waits has ended meanwhile.
   */
  #shown(): number {
    const [shown, running] = [Date.now(), uptime()]
    const expected = this.#started + running
    const isLikely = [expected, times.look(this).latest].some((known) => Math.abs(shown - known) < 30 * day)
    if (isLikely) this.#doubted = undefined
    else if (running < (this.#doubted ??= running) + 2 * hour) return Math.round(expected)
    const by = shown - expected
    if (by > hour) this.correction = { from: this.#steadySince + this.#aheadBy, to: expected + this.#aheadBy, by }
    if (Math.abs(by) > hour) this.#steadySince = shown
    this.#started = shown - running
    return shown
  }

  /** The office's own time in milliseconds; tests can move it. */
  now(): number {
    return this.#shown() + this.#aheadBy
  }

  /** Moves the clock on by so many milliseconds. */
  advance(ms: number) {
    this.#aheadBy += ms
    this.catchUp()
  }

  /** Does what should have happened by now. */
  catchUp() {
    for (const happen of happenings) happen(this)
  }

  /**
   * Does something as of an earlier moment, in milliseconds: the clock shows that time meanwhile. What a clock that was wrong
   * has planned for later is done as of now.
   */
  at<T>(moment: number, act: () => T): T {
    const [aheadBy, isPresent] = [this.#aheadBy, this.isPresent]
    this.#aheadBy = Math.min(moment - this.#shown(), aheadBy)
    this.isPresent = false
    try {
      return act()
    } finally {
      this.#aheadBy = aheadBy
      this.isPresent = isPresent
    }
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

  /** Takes down what went wrong, and says it to whoever runs the server. */
  report(where: string, failure: unknown) {
    console.error(`${where} failed:`, failure)
    if (this.failures.length < mostFailures) this.failures.push(failure)
  }

  log(call: LoggedCall) {
    if (!this.isPublic) this.calls.push(call)
  }
}

/** Does what a request asks for. Once that is over, what it has changed is kept. */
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
 * Does what should have happened by now. When it can't be kept it hasn't happened yet: nobody has to wait for it, and it is
 * tried again a minute later, as phones ring each time.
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

/** Lets time pass while nobody calls, too: phones ring for what it brings. */
export const keepTime = (office: Office) => void setInterval(() => void letTimePass(office), 60_000).unref()

/** When the request at hand is over and its changes are kept, or lost. */
export const requestOver = async () => atHand.getStore()?.over

export interface Slice<T extends object> {
  /** What an office holds on its first day. */
  start: (office: Office) => T
  /** The same without records, where those of the first day take long to make. */
  empty?: () => T
  /** Completes what was kept, at each start of the server. */
  upgrade?: (kept: T) => void
}

/** How an office reads its slices, by name. */
export const slices = new Map<string, (office: Office) => object>()

/**
 * Declares a slice of the state. `start` makes what an office holds on its first day.
 *
 *     const carts = slice('carts', () => ({ lines: [] as CartLine[] }))
 *     carts(office).lines.push(line)
 */
export function slice<T extends object>(name: string, start: Slice<T>['start'], changes: Omit<Slice<T>, 'start'> = {}) {
  if (slices.has(name)) throw new Error(`Two slices are called ${name}`)
  /** For those who only look, and change nothing that would have to be written. */
  const look = (office: Office) =>
    (office.data[name] ??= office.keeper?.read(name, { start, ...changes }) ?? start(office)) as T
  const read = (office: Office) => {
    atHand.getStore()?.slices.add(name)
    return look(office)
  }
  slices.set(name, read)
  return Object.assign(read, { look })
}

/** The latest time that an office has known, to the hour, and since when its clock has been behind that. Milliseconds. */
const times = slice('times', (): { latest: number; behindSince?: number } => ({ latest: 0 }))

const mends: ((office: Office, now: number) => void)[] = []

/**
 * Declares how dates are put right after a clock that was ahead: what began later than now, in seconds, and still waits has
 * begun now. Otherwise it would wait until that time has really come. It is done once the clock has been back for a day: if it
 * is behind itself, everything would end when it is put right.
 */
export const whenSetBack = (mend: (office: Office, now: number) => void) => void mends.push(mend)

const redatings: ((office: Office, period: { from: number; to: number; by: number }) => void)[] = []

/**
 * Declares how dates are put right after a clock that was behind: what began between `from` and `to` began `by` seconds
 * later. Otherwise it would have waited for so long already, and be over at once.
 */
export const whenSetForward = (redate: (typeof redatings)[number]) => void redatings.push(redate)

asTimePasses((office) => {
  if (!office.isPresent) return
  const now = office.now()
  const { correction } = office
  office.correction = undefined
  if (correction) {
    const { from, to, by } = correction
    const period = { from: Math.floor(from / 1000), to: Math.ceil(to / 1000), by: Math.round(by / 1000) }
    for (const redate of redatings) redate(office, period)
  }
  const { latest, behindSince = Infinity } = times.look(office)
  if (now < latest) {
    if (now < behindSince) times(office).behindSince = now
    if (now < behindSince + day) return
    for (const mend of mends) mend(office, office.seconds())
  } else if (now < latest + hour && behindSince === Infinity) return
  Object.assign(times(office), { latest: now, behindSince: undefined })
})

/** Marks a record as one that never changes again. Lists that begin with such records may grow for years. */
export function frozen<T extends object>(record: T): T {
  for (const part of Object.values(record)) if (part && typeof part === 'object') frozen(part)
  return Object.freeze(record)
}

const open = new WeakMap<object[], { length: number; records: object[] }>()

/** Those of a list that can still change, found without a look at all others. The list may only grow, at its end. */
export function unfrozen<T extends object>(list: T[]): T[] {
  const { length, records } = open.get(list) ?? { length: 0, records: [] }
  const left = [...(records as T[]), ...list.slice(length)].filter((record) => !Object.isFrozen(record))
  open.set(list, { length: list.length, records: left })
  return left
}

/**
 * The same for what comes with the source, such as settings and page designs. It can change while the office is open,
 * and is as the source has it when the next one opens.
 */
export function unsavedSlice<T extends object>(name: string, start: (office: Office) => T) {
  return (office: Office): T => (office.unsaved[name] ??= start(office)) as T
}
