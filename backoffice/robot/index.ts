import { cloudList } from './cart.ts'
import './entries.ts'
import { groupSettings } from './groups.ts'
import { groupPosts } from './group-posts.ts'
import { selectionLibrary } from './library.ts'
import { moments } from './moments.ts'
import { robotPreferences } from './preferences.ts'
import { robotSale } from './sale.ts'
import { robotOffer } from './settings.ts'

/** The robot that posts goods to WeChat groups and Moments. */
export const robot = [
  cloudList,
  groupPosts,
  moments,
  groupSettings,
  robotOffer,
  robotPreferences,
  robotSale,
  selectionLibrary,
]
