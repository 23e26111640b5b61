import type { Value } from '@/core'
import type { PreviewedPost } from '../preview/param'
import type { RobotWxGroup } from '../contacts'

/** A post on its way to some WeChat groups. */
export interface CloudSendItem extends PreviewedPost {
  /** 1 waiting, 2 sent, 3 failed. */
  status: Value
  /** Unix seconds: when it is to be sent while it waits, and when it was sent from then on. */
  sending_time: number
  group: RobotWxGroup[]
}

interface State {
  text: string
  /** What its time is. */
  time: string
  look: 'waiting' | 'sent' | 'failed'
}

const waiting: State = { text: '待发送', time: '预估发送', look: 'waiting' }
const sent: State = { text: '发送成功', time: '发送时间', look: 'sent' }
const failed: State = { text: '发送失败', time: '发送时间', look: 'failed' }

export const stateOf = ({ status }: CloudSendItem): State => ({ 1: waiting, 2: sent })[Number(status)] ?? failed

/** The same in a single group. */
export const groupStateOf = ({ is_select }: RobotWxGroup) =>
  ({ 1: { text: '成功', look: 'sent' }, 2: { text: '失败', look: 'failed' } })[Number(is_select)] ?? waiting

/** What the filters ask for. */
export const filters = [
  { status: 'all', text: '全部' },
  { status: 1, text: '待发送' },
  { status: 2, text: '发送成功' },
  { status: 3, text: '发送失败' },
]
