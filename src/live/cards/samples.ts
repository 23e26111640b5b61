import type { LiveRecord } from '../record'
import type { ShortVideoRecord } from '../short-video'

/* What skeletons are drawn from. */

const goods = { goods_id: 0, title: '　', img: '', discount_price: 0 }
const person = { aid: 0, username: '　', avatar: '', title: '　', img: '' }
const few = <T>(record: T) => Array.from({ length: 4 }, (_, id) => ({ ...record, id }))

export const sampleLives = few({
  ...{ ...person, now_goods: goods, goods_info: [goods], views_number: 0, give_up: 0, end_time: 1 },
}) as LiveRecord[]

export const sampleVideos = few({
  ...{ ...person, goods_info: [goods], type: 0, watch_num: 0, likes_num: 0 },
}) as ShortVideoRecord[]
