/** What other folders use of the outside goods. */
export { default as FeaturesDirect } from './quick-panel/FeaturesDirect.vue'
export { share as shareGoods } from './details/buying'
export { noticeText, type BuyerNotice } from './details/notices'
export { pelDogetFavoriteVux, pelDosetFavoriteVux, type FavoriteGoods } from './favorites'
export { pelDogetLikeVux, pelDosetLikeVux } from './likes'
