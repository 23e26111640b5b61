export { default as DateSheet } from './DateSheet.vue'
export { default as Wheel } from './Wheel.vue'
export type { DateQuestion } from './dates'
