export { regionNames } from './names'
export { default as RegionRow } from './RegionRow.vue'
export type { Region } from './regions'
