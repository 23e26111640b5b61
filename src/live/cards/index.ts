export { default as LiveCard } from './LiveCard.vue'
export { openRoom, openVideos, type VideoSource } from './open'
export * from './samples'
export { default as VideoCard } from './VideoCard.vue'
