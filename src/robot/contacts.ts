import type { Value } from '@/core'

/** The common fields of the groups, friends and group members that the robot finds in a WeChat account. */
interface Contact {
  id: Value
  /** The length of the whole list. Only the first entry has it. */
  total?: Value
  /** 1: the user has chosen the contact. In the queue it is the state of sending: 0 waiting, 1 sent, 2 failed. */
  is_select?: Value
}

export interface RobotWxGroup extends Contact {
  wx_group_id: string
  group_name: string
  group_avatar: string
  /** 1: the account owns the group. */
  is_leader: Value
}

export interface RobotWxFriend extends Contact {
  /** The id of the account whose friend this is. */
  wx_id: string
  wx_nickname: string
  wx_avatar: string
  /** 1: this friend doesn't see the robot's Moments posts. A list begins with such friends. */
  is_blocked?: Value
}

/** A member of a WeChat group. */
export interface RobotWxGroupMember extends Contact {
  nickname: string
  avatar: string
}

export type RobotWxContact = RobotWxGroup | RobotWxFriend | RobotWxGroupMember

/** The name and the picture of a contact. Each kind of contact has other field names for them. */
export function profileOf(contact: RobotWxContact) {
  if ('group_name' in contact) return { name: contact.group_name, avatar: contact.group_avatar }
  if ('wx_nickname' in contact) return { name: contact.wx_nickname, avatar: contact.wx_avatar }
  return { name: contact.nickname, avatar: contact.avatar }
}
