/* Adds what Safari 16.4 and the oldest supported Firefox lack. The phone and all pages load this file first. */

/** Safari has none. */
globalThis.requestIdleCallback ??= (run) => window.setTimeout(run, 50)

// iPhones have `MediaSource` under another name.
const { ManagedMediaSource } = globalThis as { ManagedMediaSource?: typeof MediaSource }
if (ManagedMediaSource) globalThis.MediaSource ??= ManagedMediaSource

URL.canParse ??= (address, base) => {
  try {
    return Boolean(new URL(address, base))
  } catch {
    return false
  }
}
