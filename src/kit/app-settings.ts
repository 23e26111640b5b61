import type { Value } from '@/core'

declare module '@/core/settings' {
  interface AppSetting {
    /** The payments that are offered. */
    alipay?: Value
    wxpay?: Value
  }
  interface BaseSetting {
    /** 0 hides what goods earn. */
    goodsRebate?: Value
    /** The label before the user's estimated income, and the one before the income at the next level. */
    estimated_economize?: Value
    upgrade_economize?: Value
  }
}
