import type { Value } from '@/core'
import { priceFormat, volumeFormat } from '@/kit'
import type { LiveGoods } from '../record'
import type { ShortVideoComment } from '../short-video'

export type OwnKind = 'live' | 'video'

/** A broadcast or a short video, with its sales. Times are in seconds. */
export interface OwnRecord {
  id: Value
  img: string
  title: string
  cid_name?: string
  length_time: Value
  /** When a broadcast began. */
  start_time?: number
  /** When a broadcast ended. */
  end_time?: number
  /** When a video was posted. */
  create_time?: Value
  goods_info: LiveGoods[]
  commission: Value
  pay_price: Value
  order_num: Value
  watch_num?: Value
  max_num?: Value
  newfans_num?: Value
  comment?: ShortVideoComment[] | null
  comment_num?: Value
  status?: Value
}

export const headings: Record<OwnKind, string> = { live: '我的直播', video: '我的视频' }

/** The states of a video, by its `status`. */
export const videoStates = ['审核失败', '等待审核', '发布成功', '已撤销']

/** The sales of a broadcast or a video, for its summary. */
export const salesOf = ({ pay_price, order_num, commission }: OwnRecord) => [
  { caption: '付款金额(元)', value: priceFormat(pay_price) },
  { caption: '出单量(笔)', value: volumeFormat(order_num) },
  { caption: '总佣金(元)', value: priceFormat(commission) },
]
