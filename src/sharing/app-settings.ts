import type { Value } from '@/core'

declare module '@/core/settings' {
  interface AppSetting {
    /** The operator's mini program: its id, its goods page, and its own card. */
    xiao?: SettingGroup
  }
  interface BaseSetting {
    hasWechat?: Value
  }
}
