import type { Value } from '@/core'

/** The operator's account at a partner: the id there, and the key that signs its links. */
export interface PartnerAccount {
  id?: Value
  signature?: string
}

declare module '@/core/settings' {
  interface AppSetting {
    /** The task channel. */
    renwuqiang?: { name?: string; key?: string }
    /** The partners for coupons and for fast food. */
    sanliuwu?: PartnerAccount
    KFC?: PartnerAccount
  }
  interface BaseSetting {
    /** How goods pages of the platforms are known by their address: patterns, with entities for their special characters. */
    regular?: Value
    suningregular?: Value
    vipregular?: Value
  }
}
