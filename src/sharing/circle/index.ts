import './post-card.css'

/** Parts for screens of other folders that show posts of share material. */
export { pelDocopyTaoKouLingNewVux, pelDodownlinkVux, usualComment } from './codes'
export { createFeed } from './feed'
export { default as FoldedText } from './FoldedText.vue'
export { default as GoodsBlock } from './GoodsBlock.vue'
export { hasCode, typeOf, type Material } from './item'
export { default as PostHead } from './PostHead.vue'
export { default as PostPictures } from './PostPictures.vue'
export { copywritinghtml, linkLine, postText } from './texts'
export { goodsdetails, openvideo } from './ways'
