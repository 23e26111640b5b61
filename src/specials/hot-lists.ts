import { loadCategories } from './load-categories'
import type { Material } from './MaterialPage.vue'

/** The categories of Taobao's list of best sellers. */
export const hotLists = () =>
  loadCategories<Material>('taobaospecialhotlist', 'tao_bao_special/index', { specialtype: 'hotlist' })
