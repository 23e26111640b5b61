import { reactive, shallowRef } from 'vue'
import { keptDesign, pelDodivCacheVux, useResource, type PageModule } from '@/core'
import { winName } from '@/engine/page'

/** The design that a home window shows: its own name's, and `home` in window `root`. */
export const designName = () => (winName === 'root' ? 'home' : winName)

/**
 * The page design that a page draws. Until there is one, `state` tells a `<ListFooter>` how that stands. `loaded` settles
 * after the first look, whatever came of it.
 */
export function usePageDesign(name = designName(), fields?: Record<string, string | number>) {
  const design = shallowRef<PageModule[]>()
  let isQuiet = false
  const known = useResource<PageModule[]>(
    find,
    {},
    {
      start: 'call',
      once: true,
      missing: '暂无数据',
      onLook: (found) => (design.value = found),
    },
  )

  function find() {
    const found = pelDodivCacheVux(name, { fields, isQuiet })
    isQuiet = true
    return found
  }

  return { design, state: known.footer, loaded: known.load() }
}

/** The design of a home window, for the pages that it opens: it has just seen to it that the kept one is up to date. */
export function useWindowDesign(): ReturnType<typeof usePageDesign> {
  const kept = keptDesign(designName())
  if (!kept) return usePageDesign()
  return { design: shallowRef(kept), state: reactive({ network: true }), loaded: Promise.resolve(kept) }
}
