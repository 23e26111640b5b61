import type { PageDocument, PageStart, RunningPage } from '../contract'
import { plainCopy } from '../plain'
import { beginPage, engine, frameTop } from './context'
import { callExposed, hasListener, tellAnswer, tellEvent } from './events'
import { handOverDrags } from './gestures'
import { isOutOfReach } from './late-code'
import { watchPictures } from './lost-pictures'
import { watchTaps } from './steady'

/** How the page document gets a page's code and draws it. The engine knows no screen, so it is told. */
interface PageCode<Module> {
  /** Nothing when there is no page of that path. */
  load(page: string): Promise<Module> | undefined
  show(module: Module): void
}

/** So close to the end, in pixels, counts as scrolled to the bottom. */
const bottomReach = 60

/** Makes this document ready to become any page. */
export function servePages<Module>(code: PageCode<Module>) {
  /** What has been fetched is at hand: asking the browser once more would cost a frame. */
  const fetched = new Map<string, Module>()

  /** Nothing comes when the code can't be fetched; a page that nobody has written fails. */
  async function fetchCode(page: string) {
    try {
      const module = await code.load(page)
      if (!module) throw new Error(`There is no page ${page}`)
      fetched.set(page, module)
      return module
    } catch (failure) {
      if (!isOutOfReach(failure)) throw failure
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
    if (name === 'viewdisappear') rest()
    if (name === 'viewappear') wake()
    return tellEvent(name, payload)
  },
  hears: hasListener,
  answer: tellAnswer,
  call: (name, args) => callExposed(name, ...plainCopy(args)),
}

let resting: Animation[] = []

/** What turns for ever would keep the phone busy behind the window that covers it. */
function rest() {
  wake()
  resting = document.getAnimations().filter(({ effect }) => effect?.getTiming().iterations === Infinity)
  for (const animation of resting) animation.pause()
}

function wake() {
  for (const animation of resting) animation.play()
  resting = []
}

function setUpDocument({ bounces }: PageStart) {
  // The browser's own elastic scrolling, kept within the page.
  document.documentElement.style.overscrollBehaviorY = bounces ? 'contain' : 'none'

  const { safeTop, safeBottom } = engine.device.facts
  document.documentElement.style.setProperty('--safe-top', `${Math.max(0, safeTop - frameTop)}px`)
  document.documentElement.style.setProperty('--safe-bottom', `${safeBottom}px`)
  hearEndOnce()
  watchFailures()
  watchPictures()
  watchBottom()
  watchTaps()
  handOverDrags()
  addEventListener('keydown', pressKey)
}

/** A closed page hears that it is over before it finishes what it has begun, and not again when its document goes. */
function hearEndOnce() {
  let isOver = false
  const end = (event: Event) => {
    if (isOver) return event.stopImmediatePropagation()
    isOver = true
    for (const media of document.querySelectorAll<HTMLMediaElement>('video, audio')) media.pause()
    // What it has asked for before may still come.
    addEventListener('play', ({ target }) => (target as HTMLMediaElement).pause(), { capture: true })
  }
  addEventListener('pagehide', end, { capture: true })
}

/** Browsers press buttons and their own links by themselves. */
function pressKey({ key, target }: KeyboardEvent) {
  if (key === 'Escape') engine.back()
  if (key === 'Enter' && target instanceof HTMLElement && target.role === 'link') target.click()
}

/** A failure ends only the handler in which it occurs; the phone decides whether somebody gets to see it. */
function watchFailures() {
  const report = (failure: unknown) => {
    const { message, stack } = failure instanceof Error ? failure : new Error(String(failure))
    engine.reportFailure({ message, stack })
  }
  addEventListener('error', (event) => {
    // A browser tells so when drawing took another turn; nothing has failed.
    if (event.message.startsWith('ResizeObserver')) return
    report(event.error ?? event.message)
    event.preventDefault()
  })
  addEventListener('unhandledrejection', (event) => {
    report(event.reason)
    event.preventDefault()
  })
}

/** Tells `scrolltobottom` once for each arrival at the end of the page. */
function watchBottom() {
  let wasThere = false
  addEventListener(
    'scroll',
    () => {
      if (!hasListener('scrolltobottom')) return
      const { scrollTop, clientHeight, scrollHeight } = document.documentElement
      const isThere = scrollTop + clientHeight >= scrollHeight - bottomReach
      if (isThere && !wasThere) tellEvent('scrolltobottom')
      wasThere = isThere
    },
    { passive: true },
  )
}
