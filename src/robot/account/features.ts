import type { Switch } from '../records'

export interface Feature {
  text: string
  /** The name of an illustration in `image/art`. */
  icon: string
  /** The window in which the feature is set up. */
  page: 'robot-intell-billing' | 'robot-manual-billing' | 'robot-manual-circle' | 'robot-greet'
  /** The storage key that holds whether the feature is on. */
  flag?: Switch
}

/** The features that an online account can use. */
export const features: Feature[] = [
  { text: '智能云发单', icon: 'rocket', page: 'robot-intell-billing', flag: '__robotIntellBillingStatus__' },
  {
    text: '自定义群发单',
    icon: 'megaphone',
    page: 'robot-manual-billing',
    flag: '__robotManualBillingStatus__',
  },
  { text: '一键发圈', icon: 'camera-with-flash', page: 'robot-manual-circle' },
  { text: '智能打招呼', icon: 'waving-hand', page: 'robot-greet', flag: '__robotGreetStatus__' },
]
