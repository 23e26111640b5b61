import type { Plain } from '../contract'
import type { PushMessage } from '../partners/types'

/** Everything that pages import from the engine. */
export { engine, frameName, frameTop, pageParam, paramOf, setTitle, winName } from './context'
export { toNational } from '../coordinates'
export { callExposed, expose, lastNews, next, on, onAnswer } from './events'
export { H } from './h'
export { importWhenOnline } from './import-when-online'
export { parseJson } from '../plain'
export { storage, textStore } from './storage'
export { notePositions } from '../taps'
export type { FrameGroupOptions, FrameOptions, GroupIndex, Plain, Rect } from '../contract'

/**
 * The parameters of each page, by route. Each folder declares those of its pages in its `contract.ts`, and the compiler
 * checks both the caller and the page:
 *
 *     declare module '@/engine/page' {
 *       interface PageParams {
 *         'mall/logistics-info': { orderid: Value }
 *       }
 *       interface Events {
 *         mallOrderList: undefined
 *       }
 *     }
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface PageParams {}

/** For pages without parameters. */
export interface None {
  readonly nothing?: never
}

/** The answers of pages that are opened with `choose`. Pages that aren't listed answer without data. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface Answers {}

/** Events that reach every open page, with their payloads. These are the phone's own; folders declare theirs. */
export interface Events {
  /** `viewappear`: the window is in front again. `viewdisappear`: another window covers it. */
  viewappear: undefined
  viewdisappear: undefined
  /** The app goes to the background. */
  pause: undefined
  /** The app comes back. */
  resume: undefined
  /** The phone is online again, or has another connection. */
  online: undefined
  scrolltobottom: undefined
  /** The back key. Only the listener that was added last gets it. */
  keyback: undefined
  shake: undefined
  /** A push message. If no page listens, the phone shows it as a notice. */
  pushmessage: PushMessage
  /** A notice was tapped. The payload is its `extra`. */
  noticeclicked: Plain
  /** A message from another member of a messenger group. */
  groupmessage: { group: string; text: string }
}
