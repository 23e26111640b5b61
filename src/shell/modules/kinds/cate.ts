import CateBanner from './CateBanner.vue'
import CateClass from './CateClass.vue'
import CateGoods from './CateGoods.vue'
import CateList from './CateList'
import type { Kinds } from './index'

/** The kinds of modules on category pages. */
export const cateKinds: Kinds = {
  class: { view: CateClass, canBeCard: true },
  Goodsgroom: { view: CateGoods, canBeCard: true },
  banner: { view: CateBanner, canBeCard: true },
  ListData: { view: CateList, hasNoBox: true },
}
