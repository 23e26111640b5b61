import type { Value } from '@/core'

/** A WeChat group of the robot's account. */
export interface RobotWxGroup {
  wx_group_id: string
  group_name: string
  group_avatar: string
  /** 1: the account owns it. */
  is_leader: Value
  /** How many groups there are, told by the first one of a list. */
  total?: Value
  /** Within the queue: 0 waiting, 1 sent, 2 failed. */
  is_select?: Value
}
