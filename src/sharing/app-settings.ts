import type { Value } from '@/core'

declare module '@/core/settings' {
  interface AppSetting {
    /** The operator's mini program: its id, the path of its goods page, and the title and picture of its card. */
    xiao?: SettingGroup
  }
  interface BaseSetting {
    hasWechat?: Value
  }
}
