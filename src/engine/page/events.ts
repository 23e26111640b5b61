import { getCurrentScope, onScopeDispose } from 'vue'
import { plainCopy } from '../plain'
import type { Events } from '.'
import { engine } from './context'
import { keepSteady } from './steady'

/* What other pages and the phone can reach of this page. */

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

/** Each listener runs in a turn of its own, so that a failure ends only the listener in which it occurs. */
function tell(all: Listeners, name: string, payload: unknown) {
  // What lies on top came last, and the back key is for nothing below it.
  const listeners = [...(all.get(name) ?? [])].slice(name === 'keyback' ? -1 : 0)
  if (listeners.length) keepSteady()
  for (const listener of listeners) guarded(() => listener(plainCopy(payload) as never))
  return listeners.length > 0
}

/** Runs something that a failure may end, and hands the failure to the page's own handler. */
export function guarded(run: () => unknown) {
  try {
    run()
  } catch (failure) {
    reportError(failure)
  }
}

/**
 * Listens to an event of the phone or of another page, for the life of the component that says so, and otherwise of the
 * page. The returned function ends it sooner.
 */
export const on = <Name extends keyof Events>(name: Name, listener: (news: Events[Name]) => void) =>
  listen(events, name, listener)

/** Settles with the next news of that name. */
export const next = <Name extends keyof Events>(name: Name) =>
  new Promise<Events[Name]>((resolve) => {
    const stop = on(name, (news) => {
      stop()
      resolve(news)
    })
  })

/**
 * What such news said last since the window was opened: a frame may start after its window has told it how things stand.
 *
 *     const words = ref(lastNews('orderSearch') ?? '')
 *     on('orderSearch', (now) => (words.value = now))
 */
export const lastNews = <Name extends keyof Events>(name: Name) =>
  plainCopy(engine.heard(name)) as Events[Name] | undefined

/** Listens to the answers of popups and pickers that this page opened. */
export const onAnswer = <T = unknown>(name: string, listener: (answer: T) => void) => listen(answers, name, listener)

/** Says what others may call by name, and which hooks the page has. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export function expose(functions: Record<string, (...args: any[]) => unknown>) {
  for (const [name, run] of Object.entries(functions)) exposed.set(name, run)
}

/** Runs a function that this page exposes, such as one of its hooks. */
export function callExposed(name: string, ...args: unknown[]) {
  const run = exposed.get(name)
  if (run) guarded(() => run(...args))
}

export const hasListener = (name: string) => (events.get(name)?.size ?? 0) > 0
export const tellEvent = (name: string, payload?: unknown) => tell(events, name, payload)
export const tellAnswer = (name: string, payload?: unknown) => tell(answers, name, payload)

/** For tests, in which one document plays several pages. */
export const forgetListeners = () => [events, answers, exposed].forEach((all) => all.clear())
