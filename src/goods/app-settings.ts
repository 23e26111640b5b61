import type { Value } from '@/core'

declare module '@/core/settings' {
  interface AppSetting {
    taobao?: SettingGroup
  }
  interface BaseSetting {
    /** The word before what a buyer saves. */
    buy_economize?: Value
    /** 1: the seller's shop can be visited. */
    canshop?: Value
    /** The platform with which a search begins, and those that have a tab: each by its name. */
    searchType2?: Value
    searchChoices?: SettingGroup
    searchCoupon?: Value
  }
}
