import { on } from './events'

/**
 * A picture that got lost leaves its place empty, in place of the browser's sign for a broken one. It comes once there is a
 * connection.
 */
export function watchPictures() {
  const lost = new Set<HTMLImageElement>()
  const isPicture = (target: EventTarget | null) => target instanceof HTMLImageElement
  addEventListener(
    'error',
    ({ target }) => {
      if (!isPicture(target)) return
      target.style.visibility = 'hidden'
      lost.add(target)
    },
    { capture: true },
  )
  addEventListener(
    'load',
    ({ target }) => isPicture(target) && lost.delete(target) && target.style.removeProperty('visibility'),
    {
      capture: true,
    },
  )
  on('online', () => {
    for (const picture of lost) if (picture.isConnected) picture.src += ''
  })
}
