export { useFeed, type FeedSource } from './feed'
export { default as ShortAction } from './ShortAction.vue'
export { default as ShortScreen } from './ShortScreen.vue'
export { default as ShortsPage } from './ShortsPage.vue'
