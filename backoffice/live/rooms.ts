import { day } from '../core/calendar.ts'
import { endpoints, forUser, ok, refuse, withLists, type Call, type ServerReply, type UserCall } from '../endpoints.ts'
import { factsIn, listIn, recordIn } from '../fields.ts'
import { isUpload } from '../core/uploads.ts'
import { page } from '../core/paging.ts'
import { own } from '../own.ts'
import { findAnyGoods, findMallGoods } from '../wares/shelves.ts'
import { pullAddress } from '../partners/streams.ts'
import { talkSignatures } from '../partners/talk.ts'
import { follow, unfollow } from './followers.ts'
import { announceGoods } from './hints.ts'
import { anchorById, endLive, findLive, goOnAir, groupOf, isOnAir, liveOnAir, livesOf, type Live } from './lives.ts'
import { filmOf } from './programme.ts'
import { anchorFacts, goodsOfLive, liveRecord } from './records.ts'
import { tags } from './tags.ts'

/** The app's number for the state of a room: 0 never on air, 1 on air, 2 over for less than a day, 3 for longer. */
function stateOf({ office }: Call, live: Live | undefined) {
  if (!live) return 0
  if (isOnAir(live)) return 1
  return office.seconds() - live.until! < day ? 2 : 3
}

/** The room of an anchor, with the present or the latest broadcast. */
function room(call: Call, anchor: string) {
  const live = livesOf(call.office, anchor).at(0)
  return {
    ...anchorFacts(call, anchor),
    roomID: anchorById(call.office, anchor)?.anchor?.roomId ?? '',
    groupid: groupOf(anchor),
    ...(live && liveRecord(call, live)),
    // Goods that have left the shelf can't be bought.
    ...(live && !findMallGoods(call.office, 'Z', live.explained) && { now_goods: '' }),
    bourl: (live && filmOf(call.siteUrl, live)) ?? pullAddress(call.siteUrl, anchor),
    status: stateOf(call, live),
  }
}

/**
 * Reads the goods that an anchor has chosen, a JSON list of ids. Gives each id once, or a text that says why the choice
 * isn't possible: goods may have left the shelf since they were chosen.
 */
export function chosenGoods({ office }: Call, text: string | undefined): string[] | string {
  const chosen = [...new Set(listIn(text))].flatMap((id) => findAnyGoods(office, 'Z', id) ?? [])
  const gone = chosen.find(({ id }) => !findMallGoods(office, 'Z', id))
  if (gone) return `“${gone.title}”已下架，请重新选择商品`
  return chosen.length ? chosen.map(({ id }) => id) : '请选择商品'
}

/** The caller as an anchor; `undefined` if the call names another anchor, or if the caller is banned. */
export const ownAnchor = ({ user: { anchor }, fields }: UserCall) =>
  anchor && fields.aid === anchor.id && !anchor.isBanned ? anchor : undefined

const mostTitle = 40
/** The most likes of one viewer in one broadcast. Nobody taps more often. */
const mostLikes = 5000

/** The changes of `anchor_user/anchorEdit`, by the call's `type`. Calls without a type change the broadcast. */
const edits: Record<string, (call: UserCall) => ServerReply> = {
  login: ({ office, user }) => ok(talkSignatures.issue(office, { uid: user.uid })),

  Attention({ office, user, fields: { aid, anchorVideo, videoId } }) {
    const live = anchorVideo === 'live' ? liveOnAir(office, aid)?.id : undefined
    const video = anchorVideo === 'video' ? Number(videoId) || undefined : undefined
    const problem = follow(office, user, { anchor: aid, live, video })
    return problem ? refuse(problem) : ok('')
  },

  cancel({ office, user, fields: { aid } }) {
    unfollow(office, user.uid, aid)
    return ok('')
  },

  give_up({ office, user: { uid }, fields: { aid, value } }) {
    // The app sends the likes when the viewer leaves, which may be after the end of the broadcast.
    const [live] = livesOf(office, aid)
    if (!live || !/^[1-9]\d*$/.test(value)) return ok('')
    const given = live.likesOf?.[uid] ?? 0
    const likes = Math.min(Number(value), mostLikes - given)
    live.likesOf = { ...live.likesOf, [uid]: given + likes }
    live.likes += likes
    return ok('')
  },
}

function changeBroadcast(call: UserCall) {
  const live = ownAnchor(call) && liveOnAir(call.office, call.fields.aid)
  if (!live) return refuse('当前没有直播')
  const { now_goods, goods_info } = recordIn(call.fields, 'value')
  if (goods_info !== undefined) {
    const goods = chosenGoods(call, goods_info)
    if (typeof goods === 'string') return refuse(goods)
    live.former = [...new Set([...(live.former ?? []), ...live.goods])]
    live.goods = goods
    if (!goods.includes(live.explained)) live.explained = goods[0]
    announceGoods(call.office, live)
  }
  if (now_goods !== undefined) {
    const { goods_id: id = '' } = factsIn(now_goods)
    if (!live.goods.includes(id)) return refuse('商品不在本场直播中')
    if (!findMallGoods(call.office, 'Z', id)) return refuse('商品已下架')
    live.explained = id
    announceGoods(call.office, live)
  }
  return ok('')
}

export const rooms = endpoints({
  'anchor/getCate': () => ok(tags),

  /** The present broadcasts, by tag, or all broadcasts of one anchor. */
  anchor(call) {
    const { cid, aid } = call.fields
    const lives = livesOf(call.office, aid).filter(
      (live) => (aid || isOnAir(live)) && (!Number(cid) || live.tag === Number(cid)),
    )
    return page(lives, call.fields, 20, (live) => liveRecord(call, live))
  },

  /** The rooms in which these goods are sold now. */
  'anchor/index'(call) {
    const { goodsid } = call.fields
    const lives = livesOf(call.office).filter((live) => isOnAir(live) && live.goods.includes(goodsid))
    return page(lives, call.fields, 20, (live) => room(call, live.anchor))
  },

  'anchor/goodsList'(call) {
    const live = findLive(call.office, call.fields.id)
    return live ? ok(goodsOfLive(call, live)) : refuse('直播不存在')
  },

  'anchor_user/LiveDetails': (call) =>
    anchorById(call.office, call.fields.id) ? ok(room(call, call.fields.id)) : refuse('直播间不存在'),

  'anchor_user/addAnchorLog': withLists(
    ['goods_info'],
    forUser((call) => {
      const { office, user, fields } = call
      const { title = '', img, cid, goods_info } = fields
      const goods = chosenGoods(call, goods_info)
      if (!ownAnchor(call)) return refuse('主播状态异常')
      if (liveOnAir(office, user.anchor!.id)) return refuse('当前有未结束的直播')
      if (!isUpload(img)) return refuse('请选择封面图')
      if (!tags.some(({ id }) => id === Number(cid))) return refuse('请选择直播标签')
      if (!title.trim()) return refuse('请填写直播标题')
      if (typeof goods === 'string') return refuse(goods)
      const plan = { anchor: user.anchor!.id, title: title.trim().slice(0, mostTitle), img, tag: Number(cid), goods }
      const live = goOnAir(office, plan)
      announceGoods(call.office, live)
      return ok(live.id)
    }),
  ),

  'anchor_user/endAnchor': forUser((call) => {
    const { office, fields } = call
    // If the first answer got lost, the app ends the broadcast again.
    const live = ownAnchor(call) && (endLive(office, fields.aid) ?? livesOf(office, fields.aid)[0])
    return live ? ok(liveRecord(call, live)) : refuse('当前没有直播')
  }),

  /** The anchor's past broadcasts. */
  'anchor_user/getRecords': forUser((call) => {
    if (!ownAnchor(call)) return refuse('主播状态异常')
    const past = livesOf(call.office, call.fields.aid).filter((live) => !isOnAir(live))
    return page(past, call.fields, 20, (live) => liveRecord(call, live))
  }),

  'anchor_user/anchorEdit': withLists(
    ['value[goods_info]'],
    forUser((call) => (own(edits, call.fields.type) ?? changeBroadcast)(call)),
  ),
})
