export { stopWaiting, whenInView } from './in-view'
export { default as LazyImage } from './LazyImage.vue'
