import { H } from '@/engine/page'
import { pagePath } from './addresses'

/** The mall and the local shops have a search of their own. */
const ownSearch: Partial<Record<string, string>> = { mall: '1', o2o: '0' }

/** Opens the search of a platform, of the mall or of the local shops. */
export function openSearch(type = '') {
  const own = ownSearch[type]
  if (own) H.openWin('mall-search-original', pagePath('o2o-mall/search-original'), { type: own })
  else H.openWin('search', pagePath('goods/search'), { type })
}

/** Searches a text that was copied elsewhere, whatever the search showed before. */
export const searchFor = (wd: string, type: string) =>
  H.openWin('search', pagePath('goods/search'), { wd, type, task: 'search' }, undefined, null, false, true)
