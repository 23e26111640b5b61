import { reactive } from 'vue'
import { H } from '@/engine/page'
import { noReply, pelDoajaxRequestVux, uid, type Value } from '@/core'
import type { PageStand } from '@/kit'
import type { TaobaoGoods } from '../goods'

/** Goods with a short video. */
export interface ShortGoods extends TaobaoGoods {
  short_title?: string
  /** What the video shows first. */
  first_frame?: string
  images?: string
  dy_video_url?: string
  like_count?: Value
  commission_rate?: Value
}

export const videoOf = (goods: ShortGoods) => goods.dy_video_url || goods.video || ''
export const coverOf = (goods: ShortGoods) => goods.first_frame || goods.images

export interface FeedParam {
  /** What the opener has loaded, the video to begin with and the page that comes next there. */
  list?: ShortGoods[]
  index?: number
  page?: Value
  /** The category, for videos of the channel. */
  cid?: Value
  /** `douHuo`: the channel of short videos; anything else: goods with a video. */
  type?: string
}

function source({ type = 'douHuo', cid = 0 }: FeedParam): [url: string, fields: Record<string, Value>] {
  if (type === 'douHuo') return ['tao_bao_special/index', { specialtype: type, haodankuid: cid }]
  return ['goods_data', { apitype: 'tb', datatype: 'special', specialtype: 'video' }]
}

/** A shorter page is the last one. */
const fullPage = 5

/** With so many videos left the next ones are asked for, so that nobody waits for them. */
const ahead = 3

/** Short videos without end, as far as the server has any. */
export function useFeed(param: FeedParam) {
  const [url, fields] = source(param)
  const list = param.list ?? []
  const feed = reactive({
    list: [...list],
    index: Math.min(Number(param.index ?? 0), Math.max(list.length - 1, 0)),
    /** Goes up when the video on show starts anew. */
    round: 0,
    stand: (list.length ? 'known' : 'loading') as PageStand,
    load,
    turn,
  })

  let hasmore = true
  let isAsking = false
  let next = param.page ? Math.max(Number(param.page) - (list.length ? 0 : 1), 1) : list.length ? 2 : 1

  const isLast = () => feed.index === feed.list.length - 1

  /** Fetches the next page. One that got lost is asked for again, and none twice at a time. */
  async function load() {
    if (isAsking) return
    isAsking = true
    if (!feed.list.length) feed.stand = 'loading'
    const reply = await pelDoajaxRequestVux<ShortGoods[]>(url, 'GET', { ...fields, page: next, uid: uid() })
    isAsking = false
    // Nobody waits for it yet while there are videos left.
    if (!reply && feed.list.length && isLast()) H.toast(noReply)
    if (reply) add(Array.isArray(reply.data) ? reply.data : [])
    if (!feed.list.length) feed.stand = reply ? 'missing' : 'silent'
  }

  function add(found: ShortGoods[]) {
    next++
    hasmore = found.length >= fullPage
    // The opener's last page may come once more.
    const known = new Set(feed.list.map(({ goods_id }) => goods_id))
    const fresh = found.filter(({ goods_id }) => !known.has(goods_id))
    feed.list.push(...fresh)
    if (feed.list.length) feed.stand = 'known'
    if (!fresh.length && hasmore) void load()
  }

  /** Goes to the next video (1) or back (-1). Where there is none, the one on show starts anew. */
  function turn(step: number) {
    const wanted = feed.index + step
    const index = Math.min(Math.max(wanted, 0), feed.list.length - 1)
    if (wanted < 0) H.toast('到顶了', 'bottom')
    if (step && index === feed.index) feed.round++
    feed.index = index
    if (hasmore && feed.list.length - index <= ahead) void load()
    if (!hasmore && isLast()) H.toast('没有更多了', 'bottom')
  }

  if (!list.length) void load()
  return feed
}
