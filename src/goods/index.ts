/** The functions around goods of the outside platforms that other folders use. */
export { buy as buyGoods, share as shareGoods } from './details/buying'
export type { BuyerNotice } from './details/notices'
export { pelDogetFavoriteVux, pelDosetFavoriteVux } from './favorites'
export { pelDogetLikeVux, pelDosetLikeVux } from './likes'
