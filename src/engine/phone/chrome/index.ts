import { createApp, markRaw, reactive, watch, type Component } from 'vue'
import type { Host } from '../../contract'
import type { Settings } from '../../device/settings'
import { countsOnPhone, notePositions, filterTaps } from '../../taps'
import ActionSheet from './ActionSheet.vue'
import ChromeView from './ChromeView.vue'
import HomeScreen from './HomeScreen.vue'
import MessageBox from './MessageBox.vue'
import { surfaceKey, type ChromeState, type Notice } from './state'

/** The phone's own screens, which lie above the windows. */
export interface Chrome extends Pick<
  Host,
  'setStatusBar' | 'removeLaunchView' | 'toast' | 'alert' | 'confirm' | 'actionSheet' | 'showProgress' | 'hideProgress'
> {
  /** Covers everything while the app starts, and closes all sheets. */
  showLaunchView(): void
  /** Shows a notice at the top for a few seconds. */
  notice(notice: Notice): void
  /** Shows a sheet. Resolves with the `answer` that the sheet emits, or with `cancelled`. */
  present<T>(sheet: Component, props: object, cancelled: T): Promise<T>
  /** Shows the phone's home screen. Resolves when the user taps the app or one of its notices. */
  goHome(): Promise<void>
  readonly isAtHome: boolean
  /** Shakes the screen for this time, as the phone vibrates. */
  showVibration(ms: number): void
  /** Cancels the topmost sheet; false if there is none. */
  back(): boolean
  /** When a sheet last opened or closed. */
  readonly changedAt: number
  /**
   * The size of the screen in pixels, and the heights of the status bar and the home bar. While a video is in landscape, the
   * size in portrait: popups keep their scale then, and a window that opens turns the screen back.
   */
  size(): { width: number; height: number; top: number; bottom: number }
}

const noticeTime = 6000

export function createChrome(into: HTMLElement, settings: Settings): Chrome {
  const state = reactive<ChromeState>({
    statusBar: { style: 'light' },
    statusTones: [],
    // The launch picture has to be there in the first frame.
    isLaunching: true,
    fade: 0,
    notices: [],
    sheets: [],
  })
  let lastId = 0
  let toastTimer = 0

  const layer = document.createElement('div')
  layer.className = 'chrome surface'
  into.append(layer)
  const app = createApp(ChromeView).provide(surfaceKey, { state, settings })
  app.config.errorHandler = reportError
  app.mount(layer)

  filterTaps(layer, (touch) => countsOnPhone(touch))
  let changedAt = -Infinity
  function noteChange() {
    notePositions()
    changedAt = performance.now()
  }

  // Cached, as each new page asks for it, and measuring makes the browser lay out the whole phone.
  let size: ReturnType<Chrome['size']> | undefined
  const measureAgain = () => {
    if (!into.classList.contains('landscape')) size = measure()
  }
  new ResizeObserver(measureAgain).observe(layer)
  // When a phone is turned, pages react to `resize`, which comes before the observer is called.
  addEventListener('resize', measureAgain)

  function measure() {
    const inset = (side: string) => parseFloat(getComputedStyle(layer).getPropertyValue(`--safe-${side}`)) || 0
    return { width: layer.clientWidth, height: layer.clientHeight, top: inset('top'), bottom: inset('bottom') }
  }

  // While a sheet is open, the keyboard can't reach the windows.
  watch(
    () => state.sheets.length > 0,
    (isCovered) => into.querySelectorAll<HTMLElement>('.window').forEach((window) => (window.inert = isCovered)),
  )

  const present = <T>(component: Component, props: object, cancelled: T) =>
    new Promise<T>((resolve) => {
      const id = ++lastId
      noteChange()
      const settle = (answer: unknown = cancelled) => {
        noteChange()
        state.sheets = state.sheets.filter((sheet) => sheet.id !== id)
        resolve(answer as T)
      }
      state.sheets.push({ id, component: markRaw(component), props, settle })
    })

  const homeScreen = () => state.sheets.find(({ component }) => component === HomeScreen)

  const back = () => {
    const sheet = state.sheets.at(-1)
    sheet?.settle()
    return sheet !== undefined
  }

  return {
    setStatusBar: (style) => void (state.statusBar = style),

    showLaunchView() {
      while (back());
      Object.assign(state, { isLaunching: true, toast: undefined, progress: undefined })
    },
    removeLaunchView(fade = 0) {
      layer.style.setProperty('--fade', `${fade}ms`)
      Object.assign(state, { isLaunching: false, fade })
    },

    toast(options) {
      clearTimeout(toastTimer)
      state.toast = { ...options, id: ++lastId }
      toastTimer = window.setTimeout(() => (state.toast = undefined), options.duration ?? 2000)
    },

    notice(notice) {
      const id = ++lastId
      const onTap = () => {
        if (!notice.from) homeScreen()?.settle()
        // First the app comes back from the home screen.
        setTimeout(() => notice.onTap?.())
      }
      state.notices = [{ ...notice, onTap, id }, ...state.notices].slice(0, 3)
      setTimeout(() => (state.notices = state.notices.filter((shown) => shown.id !== id)), noticeTime)
    },

    alert: ({ title, msg, button = '确定' }) => present(MessageBox, { title, msg, buttons: [button] }, undefined),
    confirm: ({ title, msg, buttons = ['取消', '确定'] }) => present(MessageBox, { title, msg, buttons }, -1),
    actionSheet: (options) => present(ActionSheet, options, -1),

    showProgress: (options = {}) => void (state.progress = options),
    hideProgress: () => void (state.progress = undefined),

    present,
    goHome: () => present(HomeScreen, {}, undefined),
    get isAtHome() {
      return homeScreen() !== undefined
    },
    back,
    showVibration: (ms) =>
      void into.animate({ translate: ['1px', '-1px', '1px'] }, { duration: 50, iterations: Math.ceil(ms / 50) }),

    get changedAt() {
      return changedAt
    },
    size: () => (size ??= measure()),
  }
}
