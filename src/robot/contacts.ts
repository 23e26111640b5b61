import type { Value } from '@/core'

/** What the groups, friends and members have in common that the robot finds in a WeChat account. */
interface Contact {
  id: Value
  /** How many there are, told by the first one of a list. */
  total?: Value
  /** 1: the user has chosen it. Within the queue: 0 waiting, 1 sent, 2 failed. */
  is_select?: Value
}

export interface RobotWxGroup extends Contact {
  wx_group_id: string
  group_name: string
  group_avatar: string
  /** 1: the account owns it. */
  is_leader: Value
}

export interface RobotWxFriend extends Contact {
  /** The account that has this friend. */
  wx_id: string
  wx_nickname: string
  wx_avatar: string
  /** 1: doesn't see what the robot posts to Moments. Friends of whom that is so come first. */
  is_blocked?: Value
}

/** Somebody in one of the groups. */
export interface RobotWxGroupMember extends Contact {
  nickname: string
  avatar: string
}

export type RobotWxContact = RobotWxGroup | RobotWxFriend | RobotWxGroupMember

/** How any of them is shown; the server has other names for that in each. */
export function faceOf(contact: RobotWxContact) {
  if ('group_name' in contact) return { name: contact.group_name, avatar: contact.group_avatar }
  if ('wx_nickname' in contact) return { name: contact.wx_nickname, avatar: contact.wx_avatar }
  return { name: contact.nickname, avatar: contact.avatar }
}
