import { openSearch } from '@/core'
import { winName } from '@/engine/page'

/** Opens the search that belongs to this window. */
export const openOwnSearch = () => openSearch(winName === 'root' ? '' : winName)
