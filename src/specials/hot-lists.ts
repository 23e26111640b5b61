import { headings } from './headings'
import type { Material } from './MaterialPage.vue'

/** The categories in which Taobao tells what sells best. */
export const hotLists = () =>
  headings<Material>('taobaospecialhotlist', 'tao_bao_special/index', { specialtype: 'hotlist' })
