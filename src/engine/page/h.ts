import type { Events } from '.'
import { engine } from './context'

type News<Name extends keyof Events> = undefined extends Events[Name] ? [news?: Events[Name]] : [news: Events[Name]]

/** The window helper: short calls for what nearly every page does. `engine` has the same with all options. */
export const H = {
  closeWin: (name?: string) => engine.closeWin(name),
  closeFrame: (name?: string) => engine.closeFrame(name),
  closeToWin: (name: string) => engine.closeToWin(name),
  /** Calls a function that another page exposes; nothing happens when it isn't open. */
  execScript: (window: string, frame: string, name: string, ...args: unknown[]) =>
    engine.execScript(window, frame, name, args),
  /** News for every open page. */
  sendEvent: <Name extends keyof Events>(name: Name, ...[news]: News<Name>) => engine.sendEvent(name, news),
  /** An answer for the page that opened this one. */
  answer: (name: string, payload?: unknown) => engine.answer(name, payload),
  toast: (msg: string, location: 'top' | 'middle' | 'bottom' = 'middle', duration = 2000) =>
    engine.toast({ msg: String(msg), location, duration }),
  removeLaunchView: (fade?: number) => engine.removeLaunchView(fade),
  hideframe: (name: string) => engine.setFrame(name, { hidden: true }),
  showframe: (name: string) => engine.setFrame(name, { hidden: false }),
  hidegroup: (name: string) => engine.setFrameGroup(name, { hidden: true }),
  showgroup: (name: string) => engine.setFrameGroup(name, { hidden: false }),
}
