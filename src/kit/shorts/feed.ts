import { shallowReactive } from 'vue'
import { H } from '@/engine/page'
import { keepFresh, noReply, pelDoajaxRequestVux, type Value } from '@/core'
import type { PageStand } from '../list-footer'

/** The list of the server behind a feed, and where its opener stands in it. */
export interface FeedSource<Video> {
  url: string
  fields: Record<string, Value>
  id: (video: Video) => Value
  /** What the opener has loaded, the video to begin with and the page that comes next there. */
  list?: Video[]
  index?: number
  page?: Value
}

/** A shorter page is the last one. */
const fullPage = 5

/** With so many videos left the next ones are asked for, so that nobody waits for them. */
const ahead = 3

/**
 * Short videos without end, as far as the server has any.
 *
 *     const feed = useFeed<ShortGoods>({ url: 'goods_data', fields: { cid }, id: ({ goods_id }) => goods_id, list, index })
 */
export function useFeed<Video>({ url, fields, id, list = [], ...from }: FeedSource<Video>) {
  const feed = shallowReactive({
    list: shallowReactive([...list]),
    index: Math.min(Number(from.index ?? 0), Math.max(list.length - 1, 0)),
    /** Goes up when the video on show starts anew. */
    round: 0,
    stand: (list.length ? 'known' : 'loading') as PageStand,
    load,
    turn,
  })

  let hasmore = true
  let isAsking = false
  let next = from.page ? Math.max(Number(from.page) - (list.length ? 0 : 1), 1) : list.length ? 2 : 1

  const isLast = () => feed.index === feed.list.length - 1

  /** Fetches the next page. One that got lost is asked for again, and none twice at a time. */
  async function load() {
    if (isAsking) return
    isAsking = true
    const reply = await pelDoajaxRequestVux<Video[]>(url, 'GET', { ...fields, page: next })
    isAsking = false
    tellOutcome(feed.list.length > 0 || reply !== undefined)
    // Nobody waits for it yet while there are videos left.
    if (!reply && feed.list.length && isLast()) H.toast(noReply)
    if (reply) add(Array.isArray(reply.data) ? reply.data : [])
    if (!feed.list.length) feed.stand = reply ? 'missing' : 'silent'
  }

  function add(found: Video[]) {
    next++
    hasmore = found.length >= fullPage
    // The opener's last page may come once more.
    const known = new Set(feed.list.map(id))
    const fresh = found.filter((video) => !known.has(id(video)))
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

  const tellOutcome = keepFresh(() => feed.list.length || load())
  if (list.length - feed.index <= ahead) void load()
  return feed
}

export type Feed<Video> = ReturnType<typeof useFeed<Video>>
