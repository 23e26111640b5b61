import type { Ground } from '../phone/world'
import type { Files, Sounds } from './types'

/** Plays files of the app and files that it loaded. */
export function createSounds({ chrome }: Pick<Ground, 'chrome'>, files: Files): Sounds {
  return {
    play(file) {
      const sound = new Audio(files.url(file) || new URL(file, document.baseURI).href)
      // A browser is silent until its user has touched the page.
      sound.play().catch(() => undefined)
    },
    vibrate(ms = 300) {
      navigator.vibrate?.(ms)
      chrome.tremble(ms)
    },
  }
}
