/** The browser's history always has so many steps back into the app; nobody presses faster than they are renewed. */
const most = 40

interface Handlers {
  back(): void
  hasEnded(): boolean
}

/**
 * The browser's back button, and with it the back key and the back gesture of a real phone, are the app's back key. When
 * the app ends by it, the browser leaves it, too.
 *
 * Returns what is to be called whenever a finger was lifted: browsers pass over steps that were made before anybody touched
 * the page.
 */
export function takeBackButton({ back, hasEnded }: Handlers) {
  const place = () => Number(history.state?.place ?? 0)
  let last = place()

  addEventListener('popstate', () => {
    const isBack = place() < last
    last = place()
    if (isBack) back()
    if (isBack && hasEnded()) history.go(-last || -1)
  })

  return () => {
    while (last < most) history.pushState({ place: ++last }, '')
  }
}
