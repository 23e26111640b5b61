import { engine } from '@/engine/page'

/** The room above a header, in pixels: on a phone with a notch its first row may begin beside that. */
export function headerInset(): number {
  const { safeTop } = engine.device.facts
  return safeTop > 40 ? safeTop / 1.5 : safeTop
}
