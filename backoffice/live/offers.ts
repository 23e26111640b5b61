import { endpoints, forUser, type UserCall } from '../endpoints.ts'
import { page } from '../core/paging.ts'
import { goodsOfAnchor } from '../mall/anchor-goods.ts'
import type { MallGoods } from '../wares/goods.ts'
import { goodsList } from '../mall/lists.ts'
import { findMallGoods, goodsIn } from '../wares/shelves.ts'
import { ownShop } from '../merchant/own-shop.ts'
import { anchorShare } from '../trade/place.ts'
import { liveGoods } from './records.ts'

/** Compares the anchor's share of the price, and for equal shares the amount. */
function byCommission(one: MallGoods, other: MallGoods) {
  const [share, otherShare] = [one, other].map((goods) => anchorShare(goods, goods.price))
  return Math.round((share / one.price - otherShare / other.price) * 1000) || share - otherShare
}

/** The goods that an anchor can choose: collected ones, those of their own shop, or all that pay anchors. */
function offered(call: UserCall): MallGoods[] {
  const { office, user, fields } = call
  if (fields.anchor === '1')
    return goodsOfAnchor(office, user)
      .flatMap((id) => findMallGoods(office, 'Z', id) ?? [])
      .reverse()
  if (fields.type === '1') {
    const shop = ownShop(call, 'mall')
    return shop ? goodsIn(office, shop.store) : []
  }
  const paying = goodsList(call, 'Z').filter((goods) => anchorShare(goods, goods.price) > 0)
  if (!fields.sort?.startsWith('commission')) return paying
  paying.sort(byCommission)
  return fields.sort === 'commission_asc' ? paying : paying.reverse()
}

export const offers = endpoints({
  'anchor_user/getgoodsInfo': forUser((call) =>
    page(offered(call), call.fields, 20, (goods) => liveGoods(call, goods)),
  ),
})
