import type { Value } from '@/core'

declare module '@/core/settings' {
  interface AppSetting {
    /** The contacts of the customer service. */
    kefu?: SettingGroup
    /** How lists of other users' orders show the buyer: 1 "匿名", 2 or empty an abbreviated name, otherwise the whole name. */
    site_privacy?: Value
  }
  interface BaseSetting {
    copyright_name?: Value
    /** The picture that explains how to find coupons. */
    getcoupon?: string
    /** The poster of `videoPlayer`. */
    imgvideo?: string
    /** The address of the video that explains how to find coupons. */
    videoPlayer?: string
    /** The number of members who have taken coupons. */
    coupon_members?: Value
  }
}
