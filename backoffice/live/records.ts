/*
 * Builds the records of goods, anchors, broadcasts and videos that the app receives. Broadcasts
 * and videos share the same parts: facts about the anchor, and goods looked up by id. Records are
 * put together anew on each call and nothing is stored here, so prices, counts and names follow
 * the present state. Amounts of money pass through `yuan` on their way out.
 */
import { userByUid } from '../accounts/users.ts'
import { absolute } from '../core/addresses.ts'
import type { Call } from '../endpoints.ts'
import { earningFields, pictureAddress } from '../goods/records.ts'
import type { Office } from '../office.ts'
import type { MallGoods } from '../wares/goods.ts'
import { findAnyGoods, findMallGoods, findStore } from '../wares/shelves.ts'
import { soldOf } from '../wares/stock.ts'
import { yuan } from '../money.ts'
import { anchorShare } from '../trade/place.ts'
import { countFollowers, followersFrom, isFollowing } from './followers.ts'
import { anchorById, groupOf, isOnAir, salesOf, viewersOf, type Live } from './lives.ts'
import { tagName } from './tags.ts'
import type { Video } from './videos.ts'

/** Goods of the mall as they are shown in live rooms and short videos. */
export const liveGoods = (call: Pick<Call, 'office' | 'siteUrl' | 'user'>, goods: MallGoods) => ({
  goods_id: goods.id,
  title: goods.title,
  img: pictureAddress(call, goods.pictures[0]),
  shop_name: goods.store.name,
  store_id: goods.store.id,
  price: yuan(goods.listPrice),
  discount_price: yuan(goods.price),
  volume: soldOf(call.office, goods),
  promotion: yuan(anchorShare(goods, goods.price)),
  commission: earningFields(call, { paid: goods.price, rate: goods.rate }).commission,
})

/** Records of the goods with these ids. Those that `find` doesn't find are left out. */
const goodsNamed = (call: Call, ids: string[], find = findMallGoods) =>
  ids.flatMap((id) => {
    // An empty list makes `flatMap` drop the id, so the result can be shorter than `ids` but keeps
    // their order.
    const goods = find(call.office, 'Z', id)
    return goods ? [liveGoods(call, goods)] : []
  })

/** The goods of a broadcast. Once it is over, the list stays as it was. */
export const goodsOfLive = (call: Call, live: Live) =>
  goodsNamed(call, live.goods, isOnAir(live) ? findMallGoods : findAnyGoods)

/** An anchor, as all users see them. */
export function anchorFacts(call: Call, id: string) {
  // An anchor who isn't found still gets a complete record, with an empty name. Anchor ids are
  // text inside the office and numbers in `aid`.
  const user = anchorById(call.office, id)
  return {
    aid: Number(id),
    username: user?.username ?? '',
    avatar: absolute(call.siteUrl, user?.avatar ?? ''),
    fans_num: countFollowers(call.office, id),
    isatt: isFollowing(call.office, call.user, id) ? 1 : 0,
  }
}

/** The sales of a broadcast or a video. Only its anchor may read them. */
export function salesRecord(office: Office, isMeant: Parameters<typeof salesOf>[1]) {
  // Nothing here checks who is asking. `liveRecord` adds these fields only if the caller is the
  // broadcast's anchor, and the list of an anchor's own videos asks for them after `ownAnchor` has
  // passed.
  const { paid, orders, commission } = salesOf(office, isMeant)
  return { pay_price: yuan(paid), order_num: orders, commission: yuan(commission) }
}

/** A broadcast with its room. */
export function liveRecord(call: Call, live: Live) {
  const { office } = call
  // `until` is missing while the broadcast runs. The record then has 0 as `end_time` and an empty
  // text as `length_time`.
  const { since, until, explained } = live
  // `goods_info` and `goods_data` both come from this list, so they agree in order and leave out
  // the same goods.
  const shown = goodsOfLive(call, live)
  // Searches beyond the goods on the shelf, so a past broadcast keeps its explained goods. The
  // room's own record blanks `now_goods` again if they can't be bought.
  const explainedGoods = findAnyGoods(office, 'Z', explained)
  // The total over the whole broadcast, which `watch_num` always shows. `views_number` shows it
  // only after the end; until then it gives the present viewers.
  const watched = live.visitors.length + live.others
  // For callers other than the anchor, the spread of the sales adds nothing, so those fields are
  // absent and not zero.
  return {
    id: live.id,
    ...anchorFacts(call, live.anchor),
    roomID: anchorById(office, live.anchor)?.anchor?.roomId ?? '',
    groupid: groupOf(live.anchor),
    title: live.title,
    img: absolute(call.siteUrl, live.img),
    cid_name: tagName(live.tag),
    start_time: since,
    end_time: until ?? 0,
    length_time: until ? until - since : '',
    views_number: isOnAir(live) ? viewersOf(office, live) : watched,
    give_up: live.likes,
    now_goods: explainedGoods ? liveGoods(call, explainedGoods) : '',
    goods_info: shown,
    goods_data: shown.map(({ goods_id }) => goods_id),
    ...(call.user?.anchor?.id === live.anchor && salesRecord(office, ({ record }) => record === String(live.id))),
    watch_num: watched,
    max_num: live.most,
    newfans_num: followersFrom(office, { live: live.id }) + (live.followed ?? 0),
  }
}

/**
 * The text of the comment goes out as `count`. A comment outlives its author's account and then
 * appears under a fixed name.
 */
function comment({ office, siteUrl }: Call, { uid, text }: Video['comments'][number]) {
  const user = userByUid(office, uid)
  return { avatar: absolute(siteUrl, user?.avatar ?? ''), username: user?.username ?? '已注销用户', count: text }
}

/** A video as all users see it, with its latest comments. */
export function videoRecord(call: Call, video: Video, comments = 20) {
  const { office, siteUrl } = call
  // The empty object keeps the destructuring from failing when the anchor isn't found; the video
  // is then shown without a shop.
  const { anchor, merchant } = anchorById(office, video.anchor) ?? {}
  // Shop fields are filled only for an anchor of type 2 whose store is found; otherwise `type` is
  // 0 and they stay empty.
  const store = anchor?.type === 2 ? findStore(office, merchant?.mallStoreId) : undefined
  // Comments are taken from the end of the list and keep their order: of 25, numbers 6 to 25 are
  // shown. Goods that have left the shelf disappear from a video, unlike those of a broadcast that
  // is over.
  return {
    id: video.id,
    ...anchorFacts(call, video.anchor),
    type: store ? 1 : 0,
    shop_logo: store ? pictureAddress(call, store.logo) : '',
    shop_name: store?.name ?? '',
    title: video.title,
    intro: video.intro,
    img: absolute(siteUrl, video.img),
    video: absolute(siteUrl, video.film.path),
    video_img: absolute(siteUrl, video.film.img),
    cid: video.tag,
    cid_name: tagName(video.tag),
    length_time: video.film.length,
    likes_num: video.others + video.likes.length,
    watch_num: video.views,
    comment_num: video.comments.length,
    comment: video.comments.slice(-comments).map((one) => comment(call, one)),
    goods_info: goodsNamed(call, video.goods),
    status: video.stage,
    create_time: video.time,
  }
}
