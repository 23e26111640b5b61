import { reactive, shallowRef } from 'vue'
import { keptDesign, pelDodivCacheVux, useResource, type PageModule } from '@/core'
import { winName } from '@/engine/page'

/** The name of a home window's design. It is the name of the window, but `home` for the window `root`. */
export const designName = () => (winName === 'root' ? 'home' : winName)

/**
 * Loads a page design. Until it is there, `state` is for a `<ListFooter>`. `loaded` resolves after the first try, also
 * if that has failed.
 */
export function usePageDesign(name = designName(), fields?: Record<string, string | number>) {
  const design = shallowRef<PageModule[]>()
  let isQuiet = false
  const resource = useResource<PageModule[]>(
    find,
    {},
    {
      start: 'call',
      once: true,
      missing: '暂无数据',
      onData: (found) => (design.value = found),
    },
  )

  function find() {
    const found = pelDodivCacheVux(name, { fields, isQuiet })
    isQuiet = true
    return found
  }

  return { design, state: resource.footer, loaded: resource.load() }
}

/**
 * The design of a home window, for the pages in it. The stored design is up to date, as the window has just checked it.
 */
export function useWindowDesign(): ReturnType<typeof usePageDesign> {
  const stored = keptDesign(designName())
  if (!stored) return usePageDesign()
  return { design: shallowRef(stored), state: reactive({ network: true }), loaded: Promise.resolve(stored) }
}
