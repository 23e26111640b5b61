import { build } from '../../scripts/prepare.mjs'

/** Journeys play the built app. */
export default build
