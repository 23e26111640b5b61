export { default as Stepper } from './Stepper.vue'
export { askQuantity, whyNot, type GoodsLine } from './quantity'
