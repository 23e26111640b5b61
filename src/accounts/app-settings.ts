import type { Value } from '@/core'

declare module '@/core/settings' {
  interface AppSetting {
    /** The titles of what a new user agrees to. */
    protocol?: SettingGroup
    /** Who may register and log in, and how. */
    register?: SettingGroup
  }
  interface BaseSetting {
    /** 1: users are asked to bind a phone and the outside account of `phone_third`: 0 WeChat, 1 QQ, 2 Taobao. */
    phone_wx?: Value
    phone_third?: Value
  }
}
