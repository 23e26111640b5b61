import { headings } from './headings'
import type { Material } from './MaterialPage.vue'

/** The categories of Taobao's list of best sellers. */
export const hotLists = () =>
  headings<Material>('taobaospecialhotlist', 'tao_bao_special/index', { specialtype: 'hotlist' })
