import type { Value } from '@/core'

declare module '@/core/settings' {
  interface AppSetting {
    anchor?: {
      /** The app's id at the messaging service that live rooms use. */
      sdkappid?: Value
    }
  }
}
