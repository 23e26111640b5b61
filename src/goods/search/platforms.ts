import { pelDoisNullVux, setting } from '@/core'
import { outsidePlatforms } from '../platforms'

type Feature = 'volume' | 'screening' | 'coupon' | 'leastCoupon'

/** The features of each platform's search, in the order of the tabs. */
const features: Record<string, Feature[]> = {
  tb: ['volume', 'screening', 'coupon'],
  pdd: ['volume', 'screening', 'coupon', 'leastCoupon'],
  jd: ['volume', 'screening', 'coupon'],
  suning: ['screening'],
  vip: ['volume', 'screening'],
  mgj: ['volume'],
}

export const supports = (type: string, feature: Feature) => (features[type] ?? features.tb).includes(feature)

const platformOf = (type: string) => outsidePlatforms.find((platform) => platform.type === type)

const choices = () => setting().base?.searchChoices ?? {}

/** The platforms that have a tab. */
export const searchTabs = () =>
  Object.keys(features)
    .map((type) => platformOf(type)!)
    .filter(({ key }) => choices()[key] === key)

/** The platform that the search shows first: the requested one, or the operator's choice. */
export function firstPlatform(requested?: string): string {
  const type = requested || String(setting().base?.searchType2 || 'tb')
  const platform = platformOf(type)
  return platform && pelDoisNullVux(choices()[platform.key]) ? 'tb' : type
}
