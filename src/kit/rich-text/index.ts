export { default as RichText } from './RichText.vue'
export { plainText, sanitize } from './sanitize'
