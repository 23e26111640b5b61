import { reactive, watch } from 'vue'
import type { DataState } from '@/core'

/** `missing`: there is no such thing any more. `silent`: the server didn't answer. */
export type PageStand = 'loading' | 'known' | 'missing' | 'silent'

/** For the footer of a page that shows one thing instead of a list: how the page itself stands. */
export function usePageState(stand: () => PageStand) {
  const state = reactive<Partial<DataState>>({})
  const tell = (now: PageStand) =>
    Object.assign(state, { hasmore: now === 'loading', network: now !== 'silent', nodata: now === 'missing' })
  watch(stand, tell, { immediate: true })
  return state
}
