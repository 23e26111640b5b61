import { needsLogin, type DataState } from '@/core'

/** `missing`: there is no such thing any more. `silent`: the server didn't answer. `closed`: only users see it. */
export type PageStand = 'loading' | 'known' | 'missing' | 'silent' | 'closed'

/**
 * The footer of what is neither a list that comes page by page nor one thing from the server: tabs, a cart, something that
 * the user changes while it is asked for again.
 */
export const footerOf = (stand: PageStand): Partial<DataState> => ({
  hasmore: stand === 'loading',
  network: stand !== 'silent',
  nodata: stand === 'missing' || stand === 'closed',
  refusal: stand === 'closed' ? needsLogin : '',
})
