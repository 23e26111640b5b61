import type { Value } from '@/core'

declare module '@/core/settings' {
  interface AppSetting {
    agent?: SettingGroup
  }
  interface BaseSetting {
    /** 1: the home page asks guests to log in, and agents for their channel authorisation. */
    isHomeLogin?: Value
    isHomeChannel?: Value
    /** 1: adverts and recommended goods pop up once a day at most. */
    goodsAdlayer?: Value
    /** 1: goods are recommended at the start. */
    goodsRecommend?: Value
    goodsRecommendType?: Value
    recommend_url?: Value
  }
}
