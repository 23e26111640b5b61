export { default as Banner, type BannerSettings } from './Banner.vue'
export { default as Carousel } from './Carousel.vue'
export { default as SlideMarks } from './SlideMarks.vue'
