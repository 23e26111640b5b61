export { default as ListFooter } from './ListFooter.vue'
export { useNextPages } from './next-pages'
export { usePageState, type PageStand } from './page-state'
