export { pelDovideoPlayerVux } from './video'
export { default as WebWindow } from './web/WebWindow.vue'
