import type { Value } from '@/core'

/** The operator's account at a partner: the id there, and the key that signs its links. */
export interface PartnerAccount {
  id?: Value
  signature?: string
}

declare module '@/core/settings' {
  interface AppSetting {
    /** The operator's account at the task channel. */
    renwuqiang?: { name?: string; key?: string }
    /** The partner for coupons. */
    sanliuwu?: PartnerAccount
    /** The partner for fast food. */
    KFC?: PartnerAccount
  }
  interface BaseSetting {
    /** A pattern that finds the goods' id in addresses of Taobao and other platforms. It is escaped as markup. */
    regular?: Value
    /** The pattern for Suning, which finds the ids of the supplier and of the goods. It is escaped as markup. */
    suningregular?: Value
    /** The pattern for Vipshop. It is escaped as markup. */
    vipregular?: Value
  }
}
