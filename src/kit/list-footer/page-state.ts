import { reactive, watch } from 'vue'
import type { DataState } from '@/core'

/** `missing`: there is no such thing any more. `silent`: the server didn't answer. */
export type PageStand = 'loading' | 'known' | 'missing' | 'silent'

/**
 * For the footer of what is neither a list that comes page by page nor one thing from the server: tabs, a cart, something
 * that the user changes while it is asked for again.
 */
export function usePageState(stand: () => PageStand) {
  const state = reactive<Partial<DataState>>({})
  const tell = (now: PageStand) =>
    Object.assign(state, { hasmore: now === 'loading', network: now !== 'silent', nodata: now === 'missing' })
  watch(stand, tell, { immediate: true })
  return state
}
