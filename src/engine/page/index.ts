import type { Plain } from '../contract'
import type { PushMessage } from '../partners/types'

/** What pages import of the engine. */
export { engine, frameName, frameTop, pageParam, paramOf, winName } from './context'
export { toNational } from '../coordinates'
export { callExposed, expose, guarded, lastNews, next, on, onAnswer } from './events'
export { H } from './h'
export { lateCode } from './late-code'
export { parseJson } from '../plain'
export { keepSteady } from './steady'
export { storage, textStore } from './storage'
export type { FrameGroupOptions, FrameOptions, GroupIndex, Plain, Rect } from '../contract'

/**
 * What pages are opened with, by route. The `contract.ts` of each folder says it of its pages, so that a call that forgets
 * something doesn't compile, nor a page that reads what nobody sends:
 *
 *     declare module '@/engine/page' {
 *       interface PageParams {
 *         'mall/logistics-info': { id: Value }
 *       }
 *       interface Events {
 *         mallOrderList: undefined
 *       }
 *     }
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface PageParams {}

/** What a page is opened with that asks for nothing. */
export interface None {
  readonly nothing?: never
}

/** What pages answer that are opened with `choose`; those that aren't here say no more than that they were used. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface Answers {}

/** News that reach every open page, with what they say. Folders declare theirs, and these are the phone's. */
export interface Events {
  /** The window is in front again, or another one covers it. */
  viewappear: undefined
  viewdisappear: undefined
  /** The app leaves and returns. */
  pause: undefined
  resume: undefined
  /** There is a connection again, or another one. */
  online: undefined
  scrolltobottom: undefined
  /** Who began to listen last gets the back key instead of the phone. */
  keyback: undefined
  shake: undefined
  /** A message of the push service. Only when nobody listens does the phone make a notice of it. */
  pushmessage: PushMessage
  /** A notice was tapped; this is what came along with it. */
  noticeclicked: Plain
  /** Somebody else has said something in a group of the messenger. */
  groupmessage: { group: string; text: string }
}
