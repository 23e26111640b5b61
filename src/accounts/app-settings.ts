import type { Value } from '@/core'

declare module '@/core/settings' {
  interface AppSetting {
    /** The titles of the documents to which users agree before they log in. */
    protocol?: SettingGroup
    /** Which ways to log in are switched on, and whether new users are asked for their inviter. */
    register?: SettingGroup
  }
  interface BaseSetting {
    /** 1: the app asks users to bind a phone number and an outside account. */
    phone_wx?: Value
    /** The outside account that users are asked to bind. 0: WeChat. 1: QQ. 2: Taobao. */
    phone_third?: Value
  }
}
