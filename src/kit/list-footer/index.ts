export { default as ListFooter } from './ListFooter.vue'
export { useNextPages } from './next-pages'
