import { stored, type ListPageState } from '@/core'
import { expose, on, winName } from '@/engine/page'

/** The name of the frame group with share material in the home window. */
const tab = 'circleNewGroup'

/**
 * Loads new posts when the user returns to the page. If the user has loaded further posts, the list and the scroll
 * position stay. A tab that is hidden is refreshed when it is opened.
 */
export function useReturns<Post>(posts: ListPageState<Post>, refresh: () => unknown) {
  let isStale = false

  function refreshIfShown() {
    const isShown = winName !== 'root' || stored('lastRootFrame').includes(tab)
    if (!isStale || !isShown) return
    isStale = false
    if (posts.list.length <= posts.pageSize) refresh()
  }

  expose({
    pelDoviewappearEventListenerVux() {
      isStale = true
      refreshIfShown()
    },
  })
  on('lastRootFrame', refreshIfShown)
}
