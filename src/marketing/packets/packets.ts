import type { Value } from '@/core'

/** A red packet that the operator hands out; everybody may take one share. */
export interface RedPacketActivity {
  /** Its name, by which the server knows it. */
  activity_title: string
  /** The greeting in it. */
  title: string
  /** Unix seconds. */
  create_time: Value
  /** How many shares there are, and how many are taken. */
  num: Value
  total: Value
  /** 1: the user has one. */
  have: Value
  record?: { username: string }[]
}

/** Somebody's share. */
export interface RedPacketGrab {
  uid: Value
  username: string
  avatar: string
  create_time: Value
  money: Value
}

/** The first of a packet's shares also tells of the whole packet. */
export interface FirstGrab extends RedPacketGrab {
  num?: Value
  /** How many shares are taken. */
  total?: Value
  prize?: Value
  /** Who has the largest share. */
  pai?: Value
}

/** What the pages of one packet are opened with. */
export interface PacketParam {
  activity: string
  /** The greeting. */
  actitle: string
}
