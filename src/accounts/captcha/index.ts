export { default as CaptchaLayer } from './CaptchaLayer.vue'
export { solveCaptcha } from './solve'
