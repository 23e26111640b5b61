import { reactive } from 'vue'

/** The distance in pixels from which on a pull refreshes the page. */
const triggerDistance = 100

/** The position of the indicator during the refresh, in pixels. */
const restWhileRefreshing = 70

interface Point {
  clientX: number
  clientY: number
}

/** The state of the pull-down gesture, without any drawing or event listeners. */
export function createPull(refresh: () => unknown) {
  let from: Point = { clientX: 0, clientY: 0 }
  let travel = 0
  let isOutOfPlay = false

  const pull = reactive({
    /** How far the indicator has moved down, in pixels. */
    offset: 0,
    isMoved: false,
    /** The page refreshes if the finger is lifted now. */
    isReady: false,
    isRefreshing: false,

    start(at: Point) {
      if (pull.isRefreshing) return
      from = at
      travel = 0
      pull.isMoved = false
      // A gesture that starts on a scrolled page only scrolls, even when it reaches the top.
      isOutOfPlay = window.scrollY > 0
    },

    /** Returns true if the page must not scroll with this move. */
    move(at: Point): boolean {
      if (pull.isRefreshing) return true
      if (isOutOfPlay || window.scrollY > 0) return false
      const isSideways = !pull.isMoved && Math.abs(at.clientX - from.clientX) > Math.abs(at.clientY - from.clientY)
      travel = at.clientY - from.clientY
      if (travel <= 0) from = at
      if (travel <= 0 || isSideways) return false
      pull.offset = travel ** 0.85
      pull.isMoved = true
      pull.isReady = travel > triggerDistance
      return true
    },

    async end() {
      if (pull.isRefreshing || !pull.isMoved) return
      pull.isMoved = false
      if (travel < triggerDistance) {
        pull.offset = 0
        return
      }
      pull.isRefreshing = true
      pull.offset = restWhileRefreshing
      try {
        await refresh()
      } finally {
        pull.isRefreshing = false
        pull.isReady = false
        pull.offset = 0
      }
    },
  })
  return pull
}
