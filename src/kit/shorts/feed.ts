import { shallowReactive } from 'vue'
import { H } from '@/engine/page'
import { keepFresh, noReply, pelDoajaxRequestVux, type Value } from '@/core'
import type { LoadState } from '../list-footer'

/** The server's list of videos, and the part of it that the opener has loaded. */
export interface FeedSource<Video> {
  url: string
  fields: Record<string, Value>
  id: (video: Video) => Value
  /** The loaded videos. */
  list?: Video[]
  /** The index of the video to show first. */
  index?: number
  /** The number of the next page. */
  page?: Value
}

/** A page with fewer videos is the last one. */
const fullPage = 5

/** The next page is loaded when no more than this many videos are left. */
const ahead = 3

/**
 * Loads short videos page by page.
 *
 *     const feed = useFeed<ShortGoods>({ url: 'goods_data', fields: { cid }, id: ({ goods_id }) => goods_id, list, index })
 */
export function useFeed<Video>({ url, fields, id, list = [], ...from }: FeedSource<Video>) {
  const feed = shallowReactive({
    list: shallowReactive([...list]),
    index: Math.min(Number(from.index ?? 0), Math.max(list.length - 1, 0)),
    /** Is increased when the shown video has to start from the beginning. */
    round: 0,
    loadState: (list.length ? 'known' : 'loading') as LoadState,
    load,
    turn,
  })

  let hasmore = true
  let isAsking = false
  let next = from.page ? Math.max(Number(from.page) - (list.length ? 0 : 1), 1) : list.length ? 2 : 1

  /** Loads the next page. After a lost answer it loads the same page again. Only one call runs at a time. */
  async function load() {
    if (isAsking) return
    isAsking = true
    const reply = await pelDoajaxRequestVux<Video[]>(url, 'GET', { ...fields, page: next })
    isAsking = false
    tellOutcome(feed.list.length > 0 || reply !== undefined)
    if (reply) add(Array.isArray(reply.data) ? reply.data : [])
    if (!feed.list.length) feed.loadState = reply ? 'missing' : 'silent'
    // The user has swiped on from the last video, and none has followed.
    else if (feed.index === feed.list.length && !isAsking) {
      feed.index--
      H.toast(hasmore ? noReply : '没有更多了', 'bottom')
    }
  }

  function add(found: Video[]) {
    next++
    hasmore = found.length >= fullPage
    // The first page may repeat videos that the opener has loaded.
    const known = new Set(feed.list.map(id))
    const fresh = found.filter((video) => !known.has(id(video)))
    feed.list.push(...fresh)
    if (feed.list.length) feed.loadState = 'known'
    if (!fresh.length && hasmore) void load()
  }

  /**
   * Shows the next video (1) or the one before (-1). If there is none, the shown one starts from the beginning. While
   * further videos are loading, the screen after the last one is empty.
   */
  function turn(step: number) {
    const wanted = feed.index + step
    const last = feed.list.length - (hasmore ? 0 : 1)
    const index = Math.min(Math.max(wanted, 0), last)
    if (wanted < 0) H.toast('到顶了', 'bottom')
    if (step && index === feed.index) feed.round++
    feed.index = index
    if (hasmore && feed.list.length - index <= ahead) void load()
    if (!hasmore && index === last) H.toast('没有更多了', 'bottom')
  }

  const tellOutcome = keepFresh(() => feed.list.length || load())
  if (list.length - feed.index <= ahead) void load()
  return feed
}

export type Feed<Video> = ReturnType<typeof useFeed<Video>>
