import { getCurrentScope, onScopeDispose } from 'vue'
import { plainCopy } from '../plain'
import { notePositions } from '../taps'
import type { Events } from '.'
import { engine } from './context'

/* The events, answers and calls with which other pages and the phone reach this page. */

type Listener = (payload: never) => void
type Listeners = Map<string, Set<Listener>>

const events: Listeners = new Map()
const answers: Listeners = new Map()
// eslint-disable-next-line @typescript-eslint/no-explicit-any
const exposed = new Map<string, (...args: any[]) => unknown>()

function listen(to: Listeners, name: string, listener: Listener) {
  const all = to.get(name) ?? new Set()
  to.set(name, all.add(listener))
  const stop = () => void all.delete(listener)
  if (getCurrentScope()) onScopeDispose(stop)
  return stop
}

/** Calls the listeners of an event; true if there is one. If a listener fails, the others still run. */
function tell(all: Listeners, name: string, payload: unknown) {
  // Only the newest listener gets the back key, as it belongs to what lies on top.
  const listeners = [...(all.get(name) ?? [])].slice(name === 'keyback' ? -1 : 0)
  if (listeners.length) notePositions()
  for (const listener of listeners) guarded(() => listener(plainCopy(payload) as never))
  return listeners.length > 0
}

/** Runs a function. If it fails, the failure is reported like an uncaught one. */
function guarded(run: () => unknown) {
  try {
    run()
  } catch (failure) {
    reportError(failure)
  }
}

/**
 * Listens to an event of the phone or of another page until the component is unmounted, or until the returned function
 * is called.
 */
export const on = <Name extends keyof Events>(name: Name, listener: (news: Events[Name]) => void) =>
  listen(events, name, listener)

/** Resolves with the payload of the next event of that name. */
export const next = <Name extends keyof Events>(name: Name) =>
  new Promise<Events[Name]>((resolve) => {
    const stop = on(name, (news) => {
      stop()
      resolve(news)
    })
  })

/**
 * The latest payload of an event since the window was opened. For frames that start after the event:
 *
 *     const words = ref(lastNews('orderSearch') ?? '')
 *     on('orderSearch', (now) => (words.value = now))
 */
export const lastNews = <Name extends keyof Events>(name: Name) =>
  plainCopy(engine.lastNews(name)) as Events[Name] | undefined

/** Listens to the answers of popups that this page has opened. */
export const onAnswer = <T = unknown>(name: string, listener: (answer: T) => void) => listen(answers, name, listener)

/** Lets other pages and the phone call these functions by their names. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export function expose(functions: Record<string, (...args: any[]) => unknown>) {
  for (const [name, run] of Object.entries(functions)) exposed.set(name, run)
}

/** Calls a function that this page exposes. Does nothing if there is none of that name. */
export function callExposed(name: string, ...args: unknown[]) {
  const run = exposed.get(name)
  if (run) guarded(() => run(...args))
}

export const hasListener = (name: string) => (events.get(name)?.size ?? 0) > 0
export const tellEvent = (name: string, payload?: unknown) => tell(events, name, payload)
export const tellAnswer = (name: string, payload?: unknown) => tell(answers, name, payload)

/** For unit tests, which run several pages in one document. */
export const forgetListeners = () => [events, answers, exposed].forEach((all) => all.clear())
