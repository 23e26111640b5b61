import { appSettings } from '../core/settings.ts'

appSettings({
  mall_original_id: 'gh_8e41b6c2d7f0',
  ismallshare: 1,
  /** The ways to pay. */
  alipay: 1,
  wxpay: 1,
})

/** How others read a buyer's name in their lists: 1 not at all, 2 shortened, 3 as the buyer has chosen. */
export const naming = appSettings({ site_privacy: 3 })
