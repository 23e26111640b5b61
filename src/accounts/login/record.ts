import type { Value } from '@/core'

/** The kinds of outside accounts. The server's number for each is its index here. */
export const outsideTypes = ['wechat', 'qq', 'taobao'] as const

export type OutsideType = (typeof outsideTypes)[number]

/** The fields that all steps of a login pass on to the next one. */
interface Step {
  mobile: string
  /** The SMS code that the user typed. */
  code: string
  /** An invitation code, or the inviter's phone number. */
  inviteCode: string
}

/** A login with an outside account. */
export interface OutsideRecord extends Step {
  type: OutsideType
  binType: OutsideType
  username: string
  avatar: string
  sex: Value
  unionid: string
  /** The partner's proof that the user has agreed. */
  accessToken: string
  status: 1
  passWord: ''
  /** 1: the phone number has an account, and the outside account will be bound to it. */
  isuser?: Value
}

/** A login with a phone number. */
export interface PhoneRecord extends Step {
  type: 'loginCode' | 'loginKey'
  /** The name that the user has chosen when they register with a password. Otherwise it is the phone number. */
  username?: string
  password?: string
  /** The server's proof that the user has verified the number. The registration needs it. */
  verifyToken?: string
}

export type LoginRecord = OutsideRecord | PhoneRecord

/** A registration with a password. There is no SMS code yet, because the user types it on the next page. */
export type Registration = Omit<PhoneRecord, 'type' | 'code'> & { type: 'register' }

export const isOutside = (record: { type?: unknown }): record is OutsideRecord =>
  outsideTypes.includes(record.type as OutsideType)
