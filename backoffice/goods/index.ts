import { campaigns } from './activities.ts'
import { goodsCategories } from './categories.ts'
import { conversion } from './conversion.ts'
import { goodsDetails } from './details.ts'
import { favoriteGoods } from './favorites.ts'
import { viewedGoods } from './footprints.ts'
import { lists } from './lists.ts'
import { sharing } from './share.ts'
import { searchWords } from './words.ts'
import './designs/index.ts'
import './entries.ts'
import './settings.ts'
import './tasks.ts'

/** The goods of the outside platforms: lists, search, details, sharing and what users do with them. */
export const goods = [
  lists,
  goodsCategories,
  searchWords,
  goodsDetails,
  favoriteGoods,
  viewedGoods,
  sharing,
  conversion,
  campaigns,
]
