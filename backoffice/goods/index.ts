import { campaigns } from './activities.ts'
import { conversion } from './conversion.ts'
import { goodsDetails } from './details.ts'
import { lists } from './lists.ts'
import { sharing } from './share.ts'
import { words } from './words.ts'
import './designs/index.ts'
import './entries.ts'
import './settings.ts'
import './tasks.ts'

/** The goods of the outside platforms: lists, search, details and sharing. */
export const goods = [lists, goodsDetails, sharing, conversion, campaigns, words]
