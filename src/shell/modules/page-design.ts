import { reactive, shallowRef } from 'vue'
import { keptDesign, pelDodivCacheVux, type PageModule } from '@/core'
import { engine, H, winName } from '@/engine/page'

/** The design that a home window shows: its own name's, and `home` in window `root`. */
export const designName = () => (winName === 'root' ? 'home' : winName)

/**
 * The page design that a page draws. When there is none to be had, `state` says so to a `<ListFooter>`, which offers to
 * try again. `loaded` settles in either case. A page that does without its design calls `load` to look again.
 */
export function usePageDesign(name = designName(), fields?: Record<string, string | number>) {
  const design = shallowRef<PageModule[]>()
  const state = reactive({ network: true })

  async function load() {
    const found = await pelDodivCacheVux(name, { fields })
    if (found?.length) {
      design.value = found
      return
    }
    state.network = false
    // That there is no connection is told by the footer.
    if (engine.device.facts.connectionType !== 'none') H.toast('暂无数据')
  }

  return { design, state, load, loaded: load() }
}

/** The design of a home window, for the pages that it opens: it has just seen to it that the kept one is up to date. */
export function useWindowDesign(): Omit<ReturnType<typeof usePageDesign>, 'load'> {
  const kept = keptDesign(designName())
  if (!kept) return usePageDesign()
  return { design: shallowRef(kept), state: reactive({ network: true }), loaded: Promise.resolve() }
}
