import { on } from '@/engine/page'
import { patiently } from './wait'

/**
 * Marks pictures that couldn't be loaded with `data-lost`, and loads them again after a while, and when the phone is
 * online.
 */
export function watchPictures() {
  const lost = new Map<HTMLImageElement, (hasCome: boolean) => void>()
  // These events don't bubble, but the document can capture them.
  const watch = (event: 'load' | 'error', tell: (picture: HTMLImageElement) => void) =>
    document.addEventListener(event, ({ target }) => target instanceof HTMLImageElement && tell(target), true)

  function loadAgain(picture: HTMLImageElement) {
    if (!picture.isConnected) lost.delete(picture)
    else if (picture.hasAttribute('src')) picture.src += ''
  }

  watch('error', (picture) => {
    picture.dataset.lost = ''
    const tellOutcome = lost.get(picture) ?? patiently(() => loadAgain(picture))
    lost.set(picture, tellOutcome)
    tellOutcome(false)
  })
  watch('load', (picture) => {
    delete picture.dataset.lost
    lost.get(picture)?.(true)
    lost.delete(picture)
  })
  on('online', () => lost.forEach((_, picture) => loadAgain(picture)))
}
