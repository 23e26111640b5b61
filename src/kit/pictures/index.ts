export { default as PictureField } from './PictureField.vue'
export { usePicture, usePictures, type Pictures } from './pictures'
