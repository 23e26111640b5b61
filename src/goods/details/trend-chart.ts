/*
 * Draws the price history of goods as a stepped line in a given element. The tooltip looks up the
 * date and price by the index of the touched point, so both lists must have the same length and
 * order.
 */
import { LineChart } from 'echarts/charts'
import { GridComponent, TooltipComponent } from 'echarts/components'
import { init, use } from 'echarts/core'
import { CanvasRenderer } from 'echarts/renderers'
import type { Value } from '@/core'
import type { Trend } from './record'

// The modular build of ECharts draws only what is registered here, and this must happen before
// `init`.
use([LineChart, GridComponent, TooltipComponent, CanvasRenderer])

const accent = '#ff454d'
const hair = { color: '#f4f4f4' }

const axis = {
  splitNumber: 6,
  axisLine: { show: true, lineStyle: hair },
  axisTick: { inside: true, lineStyle: hair },
  axisLabel: { color: '#333', fontSize: 11 },
  splitLine: { show: true, lineStyle: hair },
}

/** A date comes without its year: one that lies ahead is last year's. */
function inFull(date: string): string {
  const [month, day] = date.split('-').map(Number)
  const now = new Date()
  // `Date` counts months from 0. On 10 January 2025, 12-20 becomes 20 December 2025, which lies
  // ahead, so the comparison counts as 1 and the year is 2024. Today's date means midnight, which
  // isn't later than now, and keeps this year.
  const year = now.getFullYear() - Number(new Date(now.getFullYear(), month - 1, day) > now)
  return `${year}年${month}月${day}日`
}

/** What the tooltip says. An element, so that nothing the server sends is read as markup. */
function about(date: string, price: Value, coupon: Value | undefined): HTMLElement {
  const text = document.createElement('span')
  // Keeps the line break before the coupon's text.
  text.style.whiteSpace = 'pre'
  text.textContent = `${inFull(date)}￥${price}`
  if (Number(coupon) > 0) text.textContent += `\n${coupon}元专享券`
  return text
}

export function drawTrend(box: HTMLElement, { dates, prices }: Trend, coupon: Value | undefined) {
  const chart = init(box)
  chart.setOption({
    grid: { left: 0, right: 0, bottom: '3%', width: '99%', height: '90%', outerBoundsMode: 'same' },
    xAxis: { ...axis, type: 'category', data: dates },
    yAxis: { ...axis, type: 'value', min: 0 },
    tooltip: {
      trigger: 'axis',
      confine: true,
      padding: [3, 8],
      borderWidth: 0,
      textStyle: { color: '#fff', fontSize: 12 },
      extraCssText: 'background: linear-gradient(90deg, #ff383a, #ff5e5f)',
      axisPointer: { type: 'line', lineStyle: { color: accent, width: 1, type: 'solid' } },
      formatter: (points: unknown) => {
        const [{ dataIndex }] = points as { dataIndex: number }[]
        return about(dates[dataIndex], prices[dataIndex], coupon)
      },
    },
    series: [{ type: 'line', step: 'start', symbol: 'none', data: prices, lineStyle: { color: accent } }],
  })
  // Shows the latest price without a touch. It has to follow `setOption`, which creates the
  // series.
  chart.dispatchAction({ type: 'showTip', seriesIndex: 0, dataIndex: dates.length - 1 })
}
