import type { Value } from '@/core'

/** A red packet from the operator. Each user can take one share. */
export interface RedPacketActivity {
  /** The name, which identifies the packet at the server. */
  activity_title: string
  /** The greeting in it. */
  title: string
  /** Unix seconds. */
  create_time: Value
  /** `num`: how many shares there are. `total`: how many are taken. */
  num: Value
  total: Value
  /** 1: the user has taken a share. */
  have: Value
  record?: { username: string }[]
}

/** The share that a user has taken. */
export interface RedPacketGrab {
  uid: Value
  username: string
  avatar: string
  create_time: Value
  money: Value
}

/** The first share in the list also has the fields of the whole packet. */
export interface FirstGrab extends RedPacketGrab {
  num?: Value
  /** How many shares are taken. */
  total?: Value
  prize?: Value
  /** The `uid` of the user with the largest share. */
  pai?: Value
}

/** The parameters of the pages about one packet. */
export interface PacketParam {
  activity: string
  /** The greeting. */
  actitle: string
}
