import { reactive } from 'vue'

/** A pull this long refreshes when it's let go. In pixels. */
const triggerDistance = 100

/** Where the indicator waits while the refresh runs. */
const restWhileRefreshing = 70

interface Point {
  clientX: number
  clientY: number
}

/** The pull-down gesture, apart from how it's drawn and which events bring it. */
export function createPull(refresh: () => unknown) {
  let from: Point = { clientX: 0, clientY: 0 }
  let travel = 0
  let isOutOfPlay = false

  const pull = reactive({
    /** How far the indicator stands below its rest. */
    offset: 0,
    isMoved: false,
    /** Letting go now refreshes. */
    isReady: false,
    isRefreshing: false,

    start(at: Point) {
      if (pull.isRefreshing) return
      from = at
      travel = 0
      pull.isMoved = false
      // What starts on a scrolled page scrolls it, even once that reaches its top.
      isOutOfPlay = window.scrollY > 0
    },

    /** True when the move is for the pull alone, so that the page must not scroll. */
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
