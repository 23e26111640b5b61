import { missingForBrowser } from '../../scripts/chromium.mjs'
import { build, giveUp } from '../../scripts/prepare.mjs'

/** Journeys play the built app. */
export default function prepare() {
  const missing = missingForBrowser()
  if (missing) giveUp(missing)
  build()
}
