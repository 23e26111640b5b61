import type { Value } from '@/core'
import type { RobotWxGroup } from './groups'

declare module './groups' {
  interface RobotWxGroup {
    id: Value
  }
}

/** In lists to choose from: how many there are, told by the first one, and whether it is chosen. */
type Choosable = Pick<RobotWxGroup, 'id' | 'total' | 'is_select'>

/** A friend of the robot's account. */
export interface RobotWxFriend extends Choosable {
  /** The account that has this friend. */
  wx_id: string
  wx_nickname: string
  wx_avatar: string
}

/** Somebody in one of its groups. */
export interface RobotWxGroupMember extends Choosable {
  nickname: string
  avatar: string
}

export type RobotWxContact = RobotWxGroup | RobotWxFriend | RobotWxGroupMember

/** How a group, a friend or a member is shown; the server has other names for that in each. */
export function faceOf(contact: RobotWxContact) {
  if ('group_name' in contact) return { name: contact.group_name, avatar: contact.group_avatar }
  if ('wx_nickname' in contact) return { name: contact.wx_nickname, avatar: contact.wx_avatar }
  return { name: contact.nickname, avatar: contact.avatar }
}
