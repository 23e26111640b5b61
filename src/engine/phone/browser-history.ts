/** The app keeps this many steps in the browser's history, and adds the used ones again whenever the user presses something. */
const stepCount = 40

interface Handlers {
  back(): void
  hasEnded(): boolean
}

/**
 * Makes the browser's back button, and so the back key and the back gesture of a real phone, the app's back key. When
 * the app has ended, the browser leaves the page too.
 *
 * Returns a function that adds the missing steps. Call it whenever the user presses something: browsers skip steps that
 * were added before the user touched the page.
 */
export function takeBackButton({ back, hasEnded }: Handlers) {
  const place = () => Number(history.state?.place ?? 0)
  let last = place()

  function addSteps() {
    while (last < stepCount) history.pushState({ place: ++last }, '')
  }

  addEventListener('popstate', () => {
    const taken = last - place()
    last = place()
    if (taken <= 0) return
    back()
    if (hasEnded()) history.go(-last || -1)
    // Firefox skips all steps that were added at the same touch, so the next press would leave the app.
    else if (taken > 1) addSteps()
  })

  return addSteps
}
