import type { Value } from '@/core'
import type { PreviewedPost } from '../preview/param'
import type { RobotWxGroup } from '../contacts'

/** A post in the queue for some WeChat groups. */
export interface CloudSendItem extends PreviewedPost {
  /** 1 waiting, 2 sent, 3 failed. */
  status: Value
  /** Unix seconds. While the post waits it is the planned time, later the time at which it was sent. */
  sending_time: number
  group: RobotWxGroup[]
}

interface State {
  text: string
  /** The label of the time beside it. */
  time: string
  key: 'waiting' | 'sent' | 'failed'
}

const waiting: State = { text: '待发送', time: '预估发送', key: 'waiting' }
const sent: State = { text: '发送成功', time: '发送时间', key: 'sent' }
const failed: State = { text: '发送失败', time: '发送时间', key: 'failed' }

export const stateOf = ({ status }: CloudSendItem): State => ({ 1: waiting, 2: sent })[Number(status)] ?? failed

/** The state of a post in one of its groups. */
export const groupStateOf = ({ is_select }: RobotWxGroup) =>
  ({ 1: { text: '成功', key: 'sent' }, 2: { text: '失败', key: 'failed' } })[Number(is_select)] ?? waiting

/** The filters of the queue, with the `status` that the server expects. */
export const filters = [
  { status: 'all', text: '全部' },
  { status: 1, text: '待发送' },
  { status: 2, text: '发送成功' },
  { status: 3, text: '发送失败' },
]
