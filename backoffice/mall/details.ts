import { levels } from '../accounts/levels.ts'
import { escaped } from '../drawing/svg.ts'
import { endpoints, ok, type Call } from '../endpoints.ts'
import { isFavorite } from '../goods/favorites.ts'
import { notFound, pictureAddress } from '../goods/records.ts'
import { sheetAddress, sheetNames } from '../goods/sheets.ts'
import { yuan } from '../money.ts'
import { goodsOfAnchor } from './anchor-goods.ts'
import { mayBuy, piecesLeft } from '../trade/buyers.ts'
import { findMallGoods } from '../wares/shelves.ts'
import { type MallGoods } from '../wares/goods.ts'
import { mallCard, storeRecord } from '../wares/records.ts'
import { reviewsOf } from './reviews.ts'
import { markupOf } from './small-shops.ts'
import { stockOfAll } from '../wares/stock.ts'

/** Whether the description has drawn sheets. They fit the drawn pictures, so goods with uploaded ones have none. */
const hasSheets = ({ sort, pictures }: MallGoods) => sort && !pictures.some(({ upload }) => upload)

/** The description of the goods. The app expects its markup with entities. */
function description(call: Call, goods: MallGoods): string {
  const pictures = hasSheets(goods)
    ? sheetNames.map((name) => sheetAddress(call, { type: 'mall', id: goods.id }, name))
    : goods.pictures.map((picture) => `${pictureAddress(call, picture)}?w=750`)
  const words = goods.info && `<p>${goods.info.split('\n').map(escaped).join('<br>')}</p>`
  return escaped(words + pictures.map((address) => `<img src="${address}">`).join(''))
}

/** The fields that differ for each user: grade, purchases, own shop and favourites. */
function userFields({ office, user }: Call, goods: MallGoods) {
  const left = piecesLeft(office, user, goods)
  return {
    xianzhi: goods.level ? 1 : 0,
    quanxian: mayBuy(user, goods) ? 1 : 0,
    levelName: goods.level ? levels[goods.level].name : '',
    purchaseLimitation: goods.quota ? 1 : 0,
    quota: goods.quota,
    buyTime: left ?? '',
    isFavorite: isFavorite(office, user, goods.letter, goods.id) ? 1 : 0,
    isAnchor: goodsOfAnchor(office, user).includes(goods.id) ? 1 : 0,
    shareMake: yuan(markupOf(office, user, goods) ?? 0),
  }
}

/** The details of mall or local goods, for their page. */
export function goodsPage(call: Call, goods: MallGoods) {
  const { office, user } = call
  const reviews = reviewsOf(call, goods)
  const { fee } = goods.postage
  return {
    goods: {
      ...mallCard(call, goods),
      ...userFields(call, goods),
      id: goods.id,
      status: 1,
      // Without the first picture: the app has it from the card.
      image: goods.pictures.slice(1).map((picture) => pictureAddress(call, picture)),
      stock: stockOfAll(office, goods),
      attr: goods.groups,
      shop_score: goods.store.score.toFixed(1),
      // Local goods have no postage here.
      ...(goods.letter === 'Z' && { goods_postage: { province: goods.store.city, info: fee ? `${yuan(fee)}元` : '' } }),
      comment_num: reviews.length,
      describe: description(call, goods),
    },
    reviews,
    link: storeRecord(call, goods.store),
    isMyShop: markupOf(office, user, goods) === undefined ? 0 : 1,
  }
}

export const details = endpoints({
  mall_goods_details(call) {
    const goods = findMallGoods(call.office, 'Z', call.fields.goods_id)
    if (!goods) return notFound()
    const { reviews, ...page } = goodsPage(call, goods)
    return ok({ ...page, goods: { ...page.goods, comment: reviews[0] ?? '' } })
  },

  /** The page of local goods also expects all reviews. */
  'o2o_details/index'(call) {
    const goods = findMallGoods(call.office, 'O', call.fields.goodsid)
    if (!goods) return notFound()
    const { reviews, ...page } = goodsPage(call, goods)
    return ok({ ...page, goods: { ...page.goods, comment: reviews } })
  },
})
