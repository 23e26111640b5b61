import { on } from './events'

/**
 * A picture that got lost leaves its place empty, in place of the browser's sign for a broken one. It comes once there is a
 * connection.
 */
export function watchPictures() {
  const lost = new Set<HTMLImageElement>()
  // The window hears of no picture that has come; the document does.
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
