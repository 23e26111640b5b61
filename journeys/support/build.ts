import { missingForBrowser } from '../../scripts/chromium.mjs'
import { build, giveUp, install } from '../../scripts/prepare.mjs'

/** Journeys use the built app. The last `git pull` may have added a package. */
export default function prepare() {
  install()
  const missing = missingForBrowser()
  if (missing) giveUp(missing)
  build()
}
