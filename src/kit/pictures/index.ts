export { default as PictureField } from './PictureField.vue'
export { default as PictureRow } from './PictureRow.vue'
export { usePicture, usePictures, type Pictures } from './pictures'
export { uploadPicture, type PickedPicture } from './pick'
