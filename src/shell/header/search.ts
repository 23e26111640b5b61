import { pagePath } from '@/core'
import { H, winName } from '@/engine/page'

/** Opens the search that belongs to this window: its own platform's, or that of the mall or the local shops. */
export function openSearch() {
  if (winName === 'mall' || winName === 'o2o') {
    const type = winName === 'mall' ? '1' : '0'
    return H.openWin('mall-search-original', pagePath('o2o-mall/search-original'), { type })
  }
  H.openWin('search', pagePath('goods/search'), { type: winName === 'root' ? '' : winName })
}
