import { openPage } from './open'

/** The mall and local shops have a search page of their own. */
const ownSearch: Partial<Record<string, string>> = { mall: '1', o2o: '0' }

/** Opens the search page of a platform, of the mall or of local shops. */
export function openSearch(type = '') {
  const own = ownSearch[type]
  if (own) openPage('o2o-mall/search-original', { type: own }, { name: 'mall-search-original' })
  else openPage('goods/search', { type })
}

/** Searches for a text that was copied in another app. */
export const searchFor = (wd: string, type: string) =>
  openPage('goods/search', { wd, type, task: 'search' }, { reload: true })
