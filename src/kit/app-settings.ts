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
    /** The words before an estimate, and before one for a level higher. */
    estimated_economize?: Value
    upgrade_economize?: Value
  }
}
