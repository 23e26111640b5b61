export { plainText } from './plain-text'
export { default as RichText } from './RichText.vue'
