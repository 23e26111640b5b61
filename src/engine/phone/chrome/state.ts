import { inject, type Component, type InjectionKey } from 'vue'
import type { StatusBarStyle, ToastOptions } from '../../contract'
import type { Settings } from '../../device/settings'

export interface Sheet {
  id: number
  component: Component
  props: object
  /** Closes the sheet. Without an answer it counts as cancelled. */
  settle(answer?: unknown): void
}

export interface Notice {
  title: string
  content: string
  /** The name of another app, if the notice isn't this app's. */
  from?: string
  onTap?(): void
}

/** Everything that is drawn above the windows. */
export interface ChromeState {
  statusBar: StatusBarStyle
  /** The text colours that open sheets want for the status bar. The last one applies. */
  statusTones: { tone: StatusBarStyle['style'] }[]
  isLaunching: boolean
  /** How long the launch picture takes to fade, in milliseconds. */
  fade: number
  toast?: ToastOptions & { id: number }
  progress?: { title?: string; text?: string; modal?: boolean }
  notices: (Notice & { id: number })[]
  sheets: Sheet[]
}

interface Surface {
  state: ChromeState
  settings: Settings
}

export const surfaceKey: InjectionKey<Surface> = Symbol('surface')

export const useSurface = () => inject(surfaceKey)!
