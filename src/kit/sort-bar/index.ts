export { default as SortBar, type SortItem } from './SortBar.vue'
