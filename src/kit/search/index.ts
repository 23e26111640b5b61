export { useSearchHistory } from './history'
export { default as SearchHeader } from './SearchHeader.vue'
export { default as SearchHistory } from './SearchHistory.vue'
export { default as WordList } from './WordList.vue'
