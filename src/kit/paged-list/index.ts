export { default as PagedList } from './PagedList.vue'
export { useSteadyRows } from './steady-rows'
