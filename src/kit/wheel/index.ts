export { default as DatePopup } from './DatePopup.vue'
export { default as WheelSheet } from './WheelSheet.vue'
export { default as Wheel } from './Wheel.vue'
export type { DateQuestion } from './dates'
