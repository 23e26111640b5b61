import { H } from '@/engine/page'
import { pagePath } from '@/core'

const page = () => pagePath('goods/search')

/** Opens the search of a platform. */
export const openSearch = (type: string) => H.openWin('search', page(), { type })

/** Searches a text that was copied elsewhere, whatever the search showed before. */
export const searchFor = (wd: string, type: string) =>
  H.openWin('search', page(), { wd, type, task: 'search' }, undefined, null, false, true)
