import { loginHint, type DataState } from '@/core'

/**
 * `missing`: it doesn't exist any more. `silent`: the server didn't answer. `closed`: it is for users who are logged
 * in.
 */
export type LoadState = 'loading' | 'known' | 'missing' | 'silent' | 'closed'

/**
 * The state of a `ListFooter` for content that is neither a list with pages nor a `Resource`, such as tabs or a cart.
 */
export const footerOf = (loadState: LoadState): Partial<DataState> => ({
  hasmore: loadState === 'loading',
  network: loadState !== 'silent',
  nodata: loadState === 'missing' || loadState === 'closed',
  refusal: loadState === 'closed' ? loginHint : '',
})
