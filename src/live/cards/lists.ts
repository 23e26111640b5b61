import { createList } from '@/core'
import type { Plain } from '@/engine/page'
import type { LiveRecord } from '../record'
import type { ShortVideoRecord } from '../short-video'

/* Sample records for skeletons. */

const goods = { goods_id: 0, title: '　', img: '', discount_price: 0 }
const person = { aid: 0, username: '　', avatar: '', title: '　', img: '' }
const few = <T>(record: T) => Array.from({ length: 4 }, (_, id) => ({ ...record, id }))

const sampleLives = few({
  ...person,
  now_goods: goods,
  goods_info: [goods],
  views_number: 0,
  give_up: 0,
  end_time: 1,
}) as LiveRecord[]

const sampleVideos = few({
  ...person,
  goods_info: [goods],
  type: 0,
  watch_num: 0,
  likes_num: 0,
}) as ShortVideoRecord[]

/** A list of broadcasts: those on air in a category, or all of one anchor. */
export const createLives = (parameter: Plain) =>
  createList<LiveRecord>({
    url: 'anchor',
    parameter,
    list: sampleLives,
    datastate: { nodataTitle: '目前还没有直播哦~', nodataIcon: '/image/bg/live-none.png' },
  })

/** A list of published short videos, of a category or of an anchor. */
export const createVideos = (parameter: Plain) =>
  createList<ShortVideoRecord>({
    url: 'short_video/getPostVideo',
    parameter,
    pageSize: 0,
    list: sampleVideos,
    datastate: { nodataTitle: '目前还没有视频哦~', nodataIcon: '/image/bg/video-none.png' },
  })
