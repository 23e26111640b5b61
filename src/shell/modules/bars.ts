import { reactive } from 'vue'

interface Bar {
  /** The index of the bar's module. The page's own bars have `Infinity`, so they are the highest. */
  order: number
  isShown: boolean
}

/** The floating bars at the bottom of a page, from the lowest to the highest. Hidden bars take no space. */
export function createBarStack() {
  const bars = reactive<Bar[]>([])
  const shown = () => bars.filter(({ isShown }) => isShown).length
  return {
    add(order: number): Bar {
      const after = bars.findIndex((bar) => bar.order > order)
      const index = after < 0 ? bars.length : after
      bars.splice(index, 0, { order, isShown: false })
      return bars[index]
    },
    remove: (bar: Bar) => void bars.splice(bars.indexOf(bar), 1),
    /** How many bars are shown below this one. */
    below: (bar: Bar) => bars.slice(0, bars.indexOf(bar)).filter(({ isShown }) => isShown).length,
    shown,
    /** The styles of a list that ends above the bars. */
    room: () => ({ '--foot': `calc(${shown() * 1.5}rem + var(--safe-bottom))`, paddingBottom: 'var(--foot)' }),
  }
}
