export { default as ChartLegend } from './ChartLegend.vue'
export { default as LineChart } from './LineChart.vue'
export { default as RingChart } from './RingChart.vue'
