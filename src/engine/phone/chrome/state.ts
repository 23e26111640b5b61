import { inject, type Component, type InjectionKey } from 'vue'
import type { StatusBarStyle, ToastOptions } from '../../contract'
import type { Settings } from '../../device/settings'

export interface Sheet {
  id: number
  component: Component
  props: object
  /** Takes the sheet away; without an answer it was cancelled. */
  settle(answer?: unknown): void
}

export interface Notice {
  title: string
  content: string
  /** Whose notice it is, when it isn't the app's own. */
  from?: string
  onTap?(): void
}

/** All that is drawn over the windows. */
export interface ChromeState {
  statusBar: StatusBarStyle
  /** Text colours that sheets which cover the status bar ask for, the newest last. */
  covers: { tone: StatusBarStyle['style'] }[]
  isLaunching: boolean
  /** How many milliseconds the launch picture takes to go. */
  fade: number
  toast?: ToastOptions & { id: number }
  progress?: { title?: string; text?: string; modal?: boolean }
  notices: (Notice & { id: number })[]
  sheets: Sheet[]
}

/** What every component of the phone's own surface can reach. */
interface Surface {
  state: ChromeState
  settings: Settings
}

export const surfaceKey: InjectionKey<Surface> = Symbol('surface')

export const useSurface = () => inject(surfaceKey)!
