import type { Value } from '@/core'

declare module '@/core/settings' {
  interface AppSetting {
    agent?: SettingGroup
  }
  interface BaseSetting {
    /** 1: the home page asks guests to log in. */
    isHomeLogin?: Value
    /** 1: the home page asks users for the channel authorisation. */
    isHomeChannel?: Value
    /** 1: the popups with adverts and recommended goods open at most once a day. */
    goodsAdlayer?: Value
    /** 1: a popup recommends goods after the start. */
    goodsRecommend?: Value
    goodsRecommendType?: Value
    recommend_url?: Value
  }
}
