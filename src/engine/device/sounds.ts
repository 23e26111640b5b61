import type { Files, Sounds } from './types'

/** Plays files of the app and files that it loaded. */
export function createSounds(files: Files): Sounds {
  return {
    play(file) {
      const sound = new Audio(files.url(file) || new URL(file, document.baseURI).href)
      // A browser is silent until its user has touched the page.
      sound.play().catch(() => undefined)
    },
    vibrate: (ms = 300) => void navigator.vibrate?.(ms),
  }
}
