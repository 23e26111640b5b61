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
    /** The label before the user's estimated income. */
    estimated_economize?: Value
    /** The label before the income at the next level. */
    upgrade_economize?: Value
  }
}
