import { on } from './events'

/**
 * Hides pictures that couldn't be loaded, as browsers show a symbol for them. Loads them again when the phone is
 * online.
 */
export function watchPictures() {
  const lost = new Set<HTMLImageElement>()
  // These events don't bubble, but the document can capture them.
  const watch = (event: 'load' | 'error', tell: (picture: HTMLImageElement) => void) =>
    document.addEventListener(event, ({ target }) => target instanceof HTMLImageElement && tell(target), true)

  watch('error', (picture) => {
    picture.style.visibility = 'hidden'
    lost.add(picture)
  })
  watch('load', (picture) => lost.delete(picture) && picture.style.removeProperty('visibility'))
  on('online', () => {
    for (const picture of lost) if (picture.isConnected) picture.src += ''
  })
}
