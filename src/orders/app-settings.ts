import type { Value } from '@/core'

declare module '@/core/settings' {
  interface AppSetting {
    /** How customer service is reached. */
    kefu?: SettingGroup
  }
  interface BaseSetting {
    copyright_name?: Value
  }
}
