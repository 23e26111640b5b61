export { default as MallList } from './MallList.vue'
export type { MallGoods, Store } from './records'
export { default as ScoreStars } from './ScoreStars.vue'
