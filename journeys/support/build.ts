import { missingForBrowser } from '../../scripts/chromium.mjs'
import { build, giveUp, install } from '../../scripts/prepare.mjs'

/** Journeys play the built app. A package may have come with the last `git pull`. */
export default function prepare() {
  install()
  const missing = missingForBrowser()
  if (missing) giveUp(missing)
  build()
}
