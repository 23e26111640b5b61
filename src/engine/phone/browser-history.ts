/** The app keeps this many steps in the browser's history, and adds the used ones again whenever a finger is lifted. */
const stepCount = 40

interface Handlers {
  back(): void
  hasEnded(): boolean
}

/**
 * Makes the browser's back button, and so the back key and the back gesture of a real phone, the app's back key. When
 * the app has ended, the browser leaves the page too.
 *
 * Returns a function that adds the missing steps. Call it whenever a finger is lifted: browsers skip steps that were
 * added before the user touched the page.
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
    while (last < stepCount) history.pushState({ place: ++last }, '')
  }
}
