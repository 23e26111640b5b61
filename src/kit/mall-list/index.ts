export { default as MallList } from './MallList.vue'
export type { ListedMallGoods, Store } from './records'
export { default as ScoreStars } from './ScoreStars.vue'
