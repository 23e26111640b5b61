import type { Value } from '@/core'

declare module '@/core/settings' {
  interface AppSetting {
    /** How customer service is reached. */
    kefu?: SettingGroup
    /** Who sees the buyers of a team's orders: 1 nobody, 2 or nothing an abbreviated name, others all of it. */
    site_privacy?: Value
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
