import { openSearch } from '@/core'
import { winName } from '@/engine/page'

/** Opens the search for the goods of this window. */
export const openOwnSearch = () => openSearch(winName === 'root' ? '' : winName)
