import { endpoints, forUser, type UserCall } from '../endpoints.ts'
import { page } from '../core/paging.ts'
import { goodsOfAnchor } from '../mall/anchor-goods.ts'
import type { MallGoods } from '../wares/goods.ts'
import { goodsList } from '../mall/lists.ts'
import { findMallGoods, goodsIn } from '../wares/shelves.ts'
import { ownShop } from '../merchant/own-shop.ts'
import { anchorShare } from '../trade/place.ts'
import { liveGoods } from './records.ts'

/** By the part of the price that the anchor gets. Where it is the same, the larger amount counts as more. */
function byCommission(one: MallGoods, other: MallGoods) {
  const [share, otherShare] = [one, other].map((goods) => anchorShare(goods, goods.price))
  return Math.round((share / one.price - otherShare / other.price) * 1000) || share - otherShare
}

/** What an anchor may sell: what they have collected, what their own shop has, or whatever pays an anchor. */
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
