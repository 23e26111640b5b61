import type { Value } from '@/core'
import type { LevelParams } from './levels/level'
import type { WithdrawalRecord } from './money/withdrawals'
import type { Member as Fan, MemberQuery } from './rousing/members'
import type { Movement } from './rousing/movements'

/** With whom the payments were made; with everybody when left out. */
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
      /** The members that are already listed. */
      list: Fan[]
      /** Asks for those that follow. */
      parames: MemberQuery & { page: number }
      /** The kind, as people read it. */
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
    /** `ismall` 1 shows the ways up that the mall has. */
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
