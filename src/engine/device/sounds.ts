import type { PhoneContext } from '../phone/world'
import type { Files, Sounds } from './types'

/** Plays the app's own sounds and files that it has downloaded. */
export function createSounds({ chrome }: Pick<PhoneContext, 'chrome'>, files: Files): Sounds {
  return {
    play(file) {
      const sound = new Audio(files.url(file) || new URL(file, document.baseURI).href)
      // Browsers refuse to play sounds before the user has touched the page.
      sound.play().catch(() => undefined)
    },
    vibrate(ms = 300) {
      navigator.vibrate?.(ms)
      chrome.showVibration(ms)
    },
  }
}
