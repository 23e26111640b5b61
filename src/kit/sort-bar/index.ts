export { default as FilterPanel } from './FilterPanel.vue'
export { default as SortBar, type SortItem } from './SortBar.vue'
export { default as SortButton } from './SortButton.vue'
export { useSort } from './sort'
