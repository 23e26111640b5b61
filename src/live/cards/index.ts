export { default as LiveCard } from './LiveCard.vue'
export { createLives, createVideos } from './lists'
export { openRoom, openVideos, type VideoSource } from './open'
export { default as VideoCard } from './VideoCard.vue'
