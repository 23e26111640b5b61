import type { Value } from '@/core'

/** The outside accounts, in the order of the numbers by which the server knows them. */
export const outsideTypes = ['wechat', 'qq', 'taobao'] as const

export type OutsideType = (typeof outsideTypes)[number]

/** What every step adds to, and hands on to the next one. */
interface Step {
  mobile: string
  /** The SMS code that the user typed. */
  code: string
  /** An invitation code, or the inviter's phone number. */
  inviteCode: string
}

/** Somebody who comes with an account of a partner. */
export interface OutsideRecord extends Step {
  type: OutsideType
  binType: OutsideType
  username: string
  avatar: string
  sex: Value
  unionid: string
  /** The partner's proof that the owner of the account agreed. */
  accessToken: string
  status: 1
  passWord: ''
  /** 1: the phone number has an account, to which this one is bound. */
  isuser?: Value
}

/** Somebody who comes with a phone number. */
export interface PhoneRecord extends Step {
  type: 'loginCode' | 'loginKey'
  /** Chosen by whoever registers with a password; otherwise the number. */
  username?: string
  password?: string
  /** The server's word that the number is theirs, for the registration. */
  verifyToken?: string
}

export type LoginRecord = OutsideRecord | PhoneRecord

/** Whoever registers with a password proves the number before any code was sent. */
export type Registration = Omit<PhoneRecord, 'type' | 'code'> & { type: 'register' }

export const isOutside = (record: { type?: unknown }): record is OutsideRecord =>
  outsideTypes.includes(record.type as OutsideType)
