import type { Value } from '@/core'
import type { LevelParams } from './levels/level'
import type { WithdrawalRecord } from './money/withdrawals'
import type { Member as Fan, MemberQuery } from './rousing/members'
import type { Movement } from './rousing/movements'

/** Limits the payments to those with one other party: `pay_uid` is a buyer, `sid` a store. */
interface Party {
  pay_uid?: Value
  sid?: Value
}

declare module '@/engine/page' {
  interface PageParams {
    'activity/rouse-balance': None
    'activity/rouse-member': None
    'activity/rouse-message': { id: Value }
    'activity/rouse-send-message': {
      /** The members that are loaded already. */
      list: Fan[]
      /** The query for the next page of members. */
      parames: MemberQuery & { page: number }
      /** The text for the chosen kind of members. */
      screening: string
      count: number
    }
    'activity/rouse-tran-details': Movement
    'user/bill-contact': Party
    'user/bill-details': { id: Value }
    'user/buy-upgrade-frame': None
    'user/buy-upgrade-win': None
    'user/earnings-statement': None
    'user/fans-chudan-frame': { cateId?: Value }
    'user/fans-chudan-win': None
    'user/fans-invitation-frame': { cateId?: Value }
    'user/fans-invitation-win': None
    'user/fans-record-frame': { cateId?: Value }
    'user/fans-record-win': None
    'user/generalize-bill': None
    'user/member-frame': LevelParams
    /** With `ismall` 1 the conditions of the mall apply. */
    'user/member-win': { ismall?: Value }
    'user/my-income-frame': { cateId?: Value }
    'user/my-income-win': { type?: Value }
    'user/my-team': None
    /** `param` 1 is the wallet of the user's shop. */
    'user/my-wallet-win': { param?: Value }
    'user/user-bill': Party
    'user/withdraw-details': WithdrawalRecord
    'user/withdraw-list-frame': { type: Value }
    'user/withdraw-list-win': { type: Value; title?: string }
    'user/withdrawal': { type?: Value; openType?: string; title?: string }
  }
}
