import { engine } from '@/engine/page'

/**
 * The space above a header, in pixels. On phones with a notch it is less than the notch's height, because the first row
 * can lie beside the notch.
 */
export function headerInset(): number {
  const { safeTop } = engine.device.facts
  return safeTop > 40 ? safeTop / 1.5 : safeTop
}
