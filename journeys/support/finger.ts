import type { Locator, Page } from '@playwright/test'

const patient = new WeakSet<object>()

/** After so many milliseconds nobody takes two quick taps for the rest of earlier ones. */
const rest = 800

/**
 * The app leaves a tap alone when something has only just come to lie under the finger. People see that nothing happens, and
 * tap again; so do journeys.
 */
export function tapLikePeople(page: Page) {
  const fingers = Object.getPrototypeOf(page.locator('html')) as Locator
  if (patient.has(fingers)) return
  patient.add(fingers)

  const { tap, click, dblclick } = fingers
  const untilMeant = (once: typeof tap): typeof tap =>
    async function (this: Locator, options) {
      await once.call(this, options)
      if (options?.trial) return
      // Where the tap has led to another document, it has counted.
      const isMeant = () =>
        this.page()
          .evaluate(() => window.phone.isMeant())
          .catch(() => true)
      while (!(await isMeant()) && (await this.isVisible())) await once.call(this, options)
    }
  fingers.tap = untilMeant(tap)
  fingers.click = untilMeant(click)
  fingers.dblclick = async function (this: Locator, options) {
    await click.call(this, { trial: true })
    await this.page().waitForTimeout(rest)
    await dblclick.call(this, options)
  }
}
