import type { Events } from '.'
import { engine } from './context'

type News<Name extends keyof Events> = undefined extends Events[Name] ? [news?: Events[Name]] : [news: Events[Name]]

/** Short forms of the most common calls. `engine` has the full ones. */
export const H = {
  closeWin: (name?: string) => engine.closeWin(name),
  closeFrame: (name?: string) => engine.closeFrame(name),
  closeToWin: (name: string) => engine.closeToWin(name),
  /** Calls a function that another page exposes. Does nothing if that page isn't open. */
  execScript: (window: string, frame: string, name: string, ...args: unknown[]) =>
    engine.execScript(window, frame, name, args),
  /** Sends an event to all open pages. */
  sendEvent: <Name extends keyof Events>(name: Name, ...[news]: News<Name>) => engine.sendEvent(name, news),
  /** Answers the page that opened this one. */
  answer: (name: string, payload?: unknown) => engine.answer(name, payload),
  toast: (msg: string, location: 'top' | 'middle' | 'bottom' = 'middle', duration = 2000) =>
    engine.toast({ msg: String(msg), location, duration }),
  removeLaunchView: (fade?: number) => engine.removeLaunchView(fade),
  hideframe: (name: string) => engine.setFrame(name, { hidden: true }),
  showframe: (name: string) => engine.setFrame(name, { hidden: false }),
  hidegroup: (name: string) => engine.setFrameGroup(name, { hidden: true }),
  showgroup: (name: string) => engine.setFrameGroup(name, { hidden: false }),
}
