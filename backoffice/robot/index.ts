import { cloudList } from './cart.ts'
import './entries.ts'
import { selectionLibrary } from './library.ts'
import { moments } from './moments.ts'
import { robotOffer } from './settings.ts'
import { robotUsers } from './subscriptions.ts'

/** The robot that posts goods to WeChat groups and Moments. */
export const robot = [cloudList, moments, robotOffer, robotUsers, selectionLibrary]
