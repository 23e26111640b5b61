/** The browser's history always has so many steps back into the app; nobody presses faster than they are renewed. */
const most = 10

/** Browsers pass over steps that were made before anybody touched the page, and a finger touches it when it is lifted. */
const untilLifted = 300

interface Handlers {
  back(): void
  hasEnded(): boolean
}

/**
 * The browser's back button, and with it the back key and the back gesture of a real phone, are the app's back key. When
 * the app ends by it, the browser leaves it, too. Returns what is to be called for each touch.
 */
export function takeBackButton({ back, hasEnded }: Handlers) {
  const place = () => Number(history.state?.place ?? 0)
  let last = place()
  let timer = 0

  addEventListener('popstate', () => {
    const isBack = place() < last
    last = place()
    if (isBack) back()
    if (isBack && hasEnded()) history.go(-last || -1)
  })

  function renew() {
    while (last < most) history.pushState({ place: ++last }, '')
  }
  return () => {
    clearTimeout(timer)
    timer = window.setTimeout(renew, untilLifted)
  }
}
