/*
 * What browsers lack that people still have: Safari 16.4, the last one of many iPhones, and the oldest Firefox that is
 * cared for. Phone and pages load this before anything else, so that nobody else has to think of it.
 */

/** Safari has none. What is drawn first comes before what can wait. */
globalThis.requestIdleCallback ??= (run) => window.setTimeout(run, 50)

// iPhones have it under another name, with the same ways.
const { ManagedMediaSource } = globalThis as { ManagedMediaSource?: typeof MediaSource }
if (ManagedMediaSource) globalThis.MediaSource ??= ManagedMediaSource

URL.canParse ??= (address, base) => {
  try {
    return Boolean(new URL(address, base))
  } catch {
    return false
  }
}
