import { stored, type ListPageState } from '@/core'
import { expose, on, winName } from '@/engine/page'

/** The tab of share material in the home window. */
const tab = 'circleNewGroup'

/**
 * Shows new posts when the user comes back; whoever has read on finds the place again instead. A tab that is out of sight
 * waits until it is opened.
 */
export function useReturns<Post>(posts: ListPageState<Post>, refresh: () => unknown) {
  let isStale = false

  function look() {
    const isShown = winName !== 'root' || stored('lastRootFrame').includes(tab)
    if (!isStale || !isShown) return
    isStale = false
    if (posts.list.length <= posts.pageSize) refresh()
  }

  expose({
    pelDoviewappearEventListenerVux() {
      isStale = true
      look()
    },
  })
  on('lastRootFrame', look)
}
