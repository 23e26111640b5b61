export { default as ListFooter } from './ListFooter.vue'
export { useNextPages } from './next-pages'
export { footerOf, type LoadState } from './load-state'
