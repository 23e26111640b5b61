import type { Value } from '@/core'

declare module '@/core/settings' {
  interface AppSetting {
    /** How customer service is reached. */
    kefu?: SettingGroup
  }
  interface BaseSetting {
    copyright_name?: Value
    /** How coupons are found: a picture, and the poster and the address of a video. */
    getcoupon?: string
    imgvideo?: string
    videoPlayer?: string
    /** How many members took coupons. */
    coupon_members?: Value
  }
}
