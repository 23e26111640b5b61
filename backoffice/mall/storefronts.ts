import { absolute, licenceAddress } from '../core/addresses.ts'
import { endpoints, ok, refuse, type Call } from '../endpoints.ts'
import { page } from '../core/paging.ts'
import { ordersBy } from '../goods/search.ts'
import { own } from '../own.ts'
import type { MallGoods } from '../wares/goods.ts'
import { mallCard, storeRecord } from '../wares/records.ts'
import { reviewFilters, reviewsOf } from './reviews.ts'
import { allGoodsIn, findStore, goodsIn } from '../wares/shelves.ts'

const orders = ordersBy<MallGoods>(({ price }) => price)

const storeIn = ({ office, fields }: Call, kind: 'mall' | 'o2o') => {
  const store = findStore(office, fields.store_id)
  return store?.kind === kind ? store : undefined
}

const front = (kind: 'mall' | 'o2o') => (call: Call) => {
  const store = storeIn(call, kind)
  return store ? ok(storeRecord(call, store)) : refuse('店铺不存在', 0, {})
}

/** The goods of a shop. By default the most popular goods come first. */
const shelf = (kind: 'mall' | 'o2o') => (call: Call) => {
  const store = storeIn(call, kind)
  if (!store) return refuse('店铺不存在')
  const order = own(orders, call.fields.sort) ?? orders.volume_desc
  return page(goodsIn(call.office, store).sort(order), call.fields, 20, (goods) => mallCard(call, goods))
}

/** All reviews of the goods of a shop, the newest first. */
const reviewsAt = (call: Call) => {
  const store = storeIn(call, 'o2o')
  const reviews = store ? allGoodsIn(call.office, store).flatMap((goods) => reviewsOf(call, goods)) : []
  return reviews.sort((one, other) => other.create_time - one.create_time)
}

export const storefronts = endpoints({
  'mall_merchant/index': front('mall'),
  'mall_merchant/goodsList': shelf('mall'),
  'o2o_merchant/index': front('o2o'),
  'o2o_merchant/orderFood': shelf('o2o'),

  'o2o_merchant/evaluate': (call) =>
    page(reviewsAt(call).filter(own(reviewFilters, call.fields.type) ?? (() => true)), call.fields, 10, (review) => ({
      ...review,
      status: 1,
    })),

  'o2o_merchant/evaluateNum'(call) {
    const reviews = reviewsAt(call)
    const count = (name: string) => reviews.filter(reviewFilters[name]).length
    return ok({ all: reviews.length, nice: count('nice'), low: count('low'), imgnum: count('img') })
  },

  'o2o_merchant/license'(call) {
    const store = storeIn(call, 'o2o')
    if (!store) return refuse('商家暂未上传资质')
    const { name, line, address, id } = store
    const number = String(330_100_600_000_000 + Number(id) * 7919)
    return ok(absolute(call.siteUrl, licenceAddress({ name, line, address, number })))
  },
})
