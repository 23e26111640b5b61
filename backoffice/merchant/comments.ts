import { endpoints, ok, refuse, tooLong, type UserCall } from '../endpoints.ts'
import { pageWithin } from '../core/paging.ts'
import { pictureAddress } from '../goods/records.ts'
import { answer, reviewsOf } from '../mall/reviews.ts'
import { allGoodsIn } from '../wares/shelves.ts'
import { yuan } from '../money.ts'
import { forShop, type OwnShop } from './own-shop.ts'

/**
 * All reviews of a shop's goods, the newest first. Reviews of different goods may have the same id, so the id of the goods
 * is added to it.
 */
const reviewsIn = (call: UserCall, { store }: OwnShop) =>
  allGoodsIn(call.office, store)
    .flatMap((goods) => reviewsOf(call, goods).map((review) => ({ review, goods, id: `${goods.id}_${review.id}` })))
    .sort((one, other) => other.review.create_time - one.review.create_time)

const longest = 500

export const merchantComments = endpoints({
  'mall_merchant_goods/commentList': forShop((call, shop) =>
    pageWithin(reviewsIn(call, shop), call.fields, 20, ({ review, goods, id }) => ({
      ...review,
      id,
      goods_id: goods.id,
      img: pictureAddress(call, goods.pictures[0]),
      title: goods.title,
      discount_price: yuan(goods.price),
      status: 1,
    })),
  ),

  /** Merchants can answer each review once. */
  'mall_merchant_goods/commentEdit': forShop((call, shop) => {
    const { id, deep = '' } = call.fields
    const text = deep.trim()
    const found = reviewsIn(call, shop).find((one) => one.id === id)
    if (!found) return refuse('评论不存在')
    if (!text) return refuse('请输入评论')
    if (text.length > longest) return tooLong
    // If the server's reply got lost, the app sends the same answer again.
    if (found.review.deep && found.review.deep !== text) return refuse('您已回复过该评论')
    if (!found.review.deep) answer(call.office, found.goods, found.review.id, text)
    return ok('', '回复成功')
  }),
})
