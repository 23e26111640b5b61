export { default as ListFooter } from './ListFooter.vue'
export { useNextPages } from './next-pages'
export { footerOf, type PageStand } from './page-state'
