import type { PageDocument, PageStart, RunningPage } from '../contract'
import { plainCopy } from '../plain'
import { filterTaps } from '../taps'
import { beginPage, engine, frameTop, setTitle } from './context'
import { callExposed, hasListener, tellAnswer, tellEvent } from './events'
import { passDragsToPhone } from './gestures'
import { hasNotLoaded } from './import-when-online'

/** How to load and draw a page. The engine doesn't know the pages, so its caller provides this. */
interface PageCode<Module> {
  /** `undefined` if there is no page of that path. */
  load(page: string): Promise<Module> | undefined
  show(module: Module): void
}

/** A page counts as scrolled to its end from this many pixels before it. */
const bottomDistance = 60

/** Prepares this document, which can then become any page. */
export function servePages<Module>(code: PageCode<Module>) {
  /** Loaded code. Importing it a second time would delay the page by a frame. */
  const fetched = new Map<string, Module>()

  /** `undefined` if the code can't be loaded. Fails if there is no such page. */
  async function fetchCode(page: string) {
    try {
      const module = await code.load(page)
      if (!module) throw new Error(`There is no page ${page}`)
      fetched.set(page, module)
      return module
    } catch (failure) {
      if (!hasNotLoaded(failure)) throw failure
    }
  }

  const pages: PageDocument = {
    preparePage: (page) => fetchCode(page).then(Boolean, () => true),
    async startPage(start, host) {
      beginPage({ ...start, pageParam: plainCopy(start.pageParam) }, host)
      const module = fetched.get(start.page) ?? (await fetchCode(start.page))
      if (!module) return undefined
      setUpDocument(start)
      code.show(module)
      return running
    },
  }
  Object.assign(window, pages)
}

const running: RunningPage = {
  event(name, payload) {
    if (name === 'viewdisappear') pauseAnimations()
    if (name === 'viewappear') resumeAnimations()
    return tellEvent(name, payload)
  },
  listensTo: hasListener,
  answer: tellAnswer,
  call: (name, args) => callExposed(name, ...plainCopy(args)),
}

let paused: Animation[] = []

/** Stops endless animations, as another window covers the page. */
function pauseAnimations() {
  resumeAnimations()
  paused = document.getAnimations().filter(({ effect }) => effect?.getTiming().iterations === Infinity)
  for (const animation of paused) animation.pause()
}

function resumeAnimations() {
  for (const animation of paused) animation.play()
  paused = []
}

function setUpDocument({ title, bounces }: PageStart) {
  setTitle(title)
  // `contain` keeps the browser's elastic scrolling within the page.
  document.documentElement.style.overscrollBehaviorY = bounces ? 'contain' : 'none'

  const { safeTop, safeBottom } = engine.device.facts
  document.documentElement.style.setProperty('--safe-top', `${Math.max(0, safeTop - frameTop)}px`)
  document.documentElement.style.setProperty('--safe-bottom', `${safeBottom}px`)
  handlePagehide()
  watchFailures()
  watchBottom()
  // Only the class names a kind of thing. The text could be a digit of a password.
  filterTaps(window, (touch, thing) => engine.touch(touch, thing.getAttribute('class') ?? ''))
  passDragsToPhone()
  addEventListener('keydown', pressKey)
}

/**
 * The phone sends `pagehide` when it closes a page, whose code may still finish its work. The browser sends it again
 * when the document is removed; that one is ignored.
 */
function handlePagehide() {
  let hasEnded = false
  const end = (event: Event) => {
    if (hasEnded) return event.stopImmediatePropagation()
    hasEnded = true
    for (const media of document.querySelectorAll<HTMLMediaElement>('video, audio')) media.pause()
    // A `play()` from before may start only now.
    addEventListener('play', ({ target }) => (target as HTMLMediaElement).pause(), { capture: true })
  }
  addEventListener('pagehide', end, { capture: true })
}

/** Escape goes back. Enter follows elements with `role=link`, as browsers do only for real links. */
function pressKey({ key, target }: KeyboardEvent) {
  if (key === 'Escape') engine.back()
  if (key === 'Enter' && target instanceof HTMLElement && target.role === 'link') target.click()
}

/** Reports uncaught failures to the phone. */
function watchFailures() {
  const report = (failure: unknown) => {
    const { message, stack } = failure instanceof Error ? failure : new Error(String(failure))
    engine.reportFailure({ message, stack })
  }
  addEventListener('error', (event) => {
    // A harmless message of the browser.
    if (event.message.startsWith('ResizeObserver')) return
    report(event.error ?? event.message)
    event.preventDefault()
  })
  addEventListener('unhandledrejection', (event) => {
    report(event.reason)
    event.preventDefault()
  })
}

/** Sends `scrolltobottom` each time the user reaches the end of the page. */
function watchBottom() {
  let wasThere = false
  addEventListener(
    'scroll',
    () => {
      if (!hasListener('scrolltobottom')) return
      const { scrollTop, clientHeight, scrollHeight } = document.documentElement
      const isThere = scrollTop + clientHeight >= scrollHeight - bottomDistance
      if (isThere && !wasThere) tellEvent('scrolltobottom')
      wasThere = isThere
    },
    { passive: true },
  )
}
