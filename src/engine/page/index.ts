/** What pages import of the engine. */
export { engine, frameName, frameTop, pageParam, winName } from './context'
export { toNational } from '../coordinates'
export { callExposed, expose, guarded, on, onAnswer } from './events'
export { H } from './h'
export { lateCode } from './late-code'
export { parseJson } from '../plain'
export { storage, textStore } from './storage'
export type { FrameGroupOptions, FrameOptions, GroupIndex, Plain, Rect } from '../contract'
