import { engine } from '@/engine/page'

let release: ReturnType<typeof setTimeout> | undefined

/** Holds the frame group still in which this page lies, or lets it turn again a moment later. */
export function setFrameGroupScrollEnabled(enabled: boolean, delay = 300) {
  clearTimeout(release)
  if (enabled) release = setTimeout(() => engine.setSwipe(true), delay)
  else engine.setSwipe(false)
}
