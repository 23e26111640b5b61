import type { Value } from '@/core'

declare module '@/core/settings' {
  interface AppSetting {
    taobao?: SettingGroup
  }
  interface BaseSetting {
    /** The label before the amount that a buyer saves. */
    buy_economize?: Value
    /** 0: iPhones offer no way to the seller's shop. */
    canshop?: Value
    /**
     * The platform that the search shows first, and the platforms that have a tab. `searchChoices` has an entry for
     * each platform, such as `{ jd: 'jd' }`.
     */
    searchType2?: Value
    searchChoices?: SettingGroup
    searchCoupon?: Value
  }
}
