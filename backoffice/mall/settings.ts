import { appSettings } from '../core/settings.ts'

appSettings({
  mall_original_id: 'gh_8e41b6c2d7f0',
  ismallshare: 1,
  /** The payments that are offered. */
  alipay: 1,
  wxpay: 1,
})

/** Names of buyers in others' order lists: 1 anonymous, 2 abbreviated, 3 as each buyer wants it. */
export const naming = appSettings({ site_privacy: 3 })
