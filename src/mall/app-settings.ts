import type { Value } from '@/core'

declare module '@/core/settings' {
  interface AppSetting {
    mall?: {
      /** How often a buyer may call customer service in one case. 0 means no limit. */
      intervention_num?: Value
    }
  }
}
