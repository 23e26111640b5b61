import type { ECharts, EChartsCoreOption } from 'echarts/core'
import { onBeforeUnmount, onMounted, watch, type ShallowRef } from 'vue'
import { importWhenOnline } from '@/engine/page'
import { stopWaiting, whenInView } from '../images'

interface Extras {
  /** Loads code that other charts don't need. */
  prepare?: () => unknown
  onDrawn?: (chart: ECharts) => void
}

/** Draws a chart in `box` when that first comes into view, and again when `option` changes. */
export function useChart(
  box: Readonly<ShallowRef<HTMLElement | null>>,
  option: () => EChartsCoreOption,
  { prepare, onDrawn }: Extras = {},
) {
  let chart: ECharts | undefined
  const size = new ResizeObserver(() => chart?.resize())

  function draw() {
    if (!chart) return
    chart.setOption(option())
    onDrawn?.(chart)
  }

  async function begin() {
    const [{ init }] = await importWhenOnline(() => Promise.all([import('./echarts'), prepare?.()]))
    if (!box.value) return
    chart = init(box.value)
    size.observe(box.value)
    draw()
  }

  onMounted(() => whenInView(box.value!, begin))
  watch(option, draw)
  onBeforeUnmount(() => {
    stopWaiting(box.value!)
    size.disconnect()
    chart?.dispose()
  })
}
