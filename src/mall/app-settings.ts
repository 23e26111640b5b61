import type { Value } from '@/core'

declare module '@/core/settings' {
  interface AppSetting {
    mall?: {
      /** How often a buyer may call customer service into a case; 0 is no limit. */
      intervention_num?: Value
    }
  }
}
