import type { Value } from '@/core'

declare module '@/core/settings' {
  interface AppSetting {
    anchor?: {
      /** The app's account with the service in whose groups live rooms talk. */
      sdkappid?: Value
    }
  }
}
