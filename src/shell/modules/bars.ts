import { reactive } from 'vue'

interface Bar {
  /** Where it stands among the others: the position of its module; the page's own bars come last. */
  order: number
  isShown: boolean
}

/** The bars that float at the bottom of a page, one above the other. A hidden one leaves its place to the next. */
export function createBarStack() {
  const bars = reactive<Bar[]>([])
  return {
    add(order: number): Bar {
      const after = bars.findIndex((bar) => bar.order > order)
      const place = after < 0 ? bars.length : after
      bars.splice(place, 0, { order, isShown: false })
      return bars[place]
    },
    remove: (bar: Bar) => void bars.splice(bars.indexOf(bar), 1),
    /** How many bars are shown below this one. */
    below: (bar: Bar) => bars.slice(0, bars.indexOf(bar)).filter(({ isShown }) => isShown).length,
    shown: () => bars.filter(({ isShown }) => isShown).length,
  }
}
