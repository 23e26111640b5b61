import { pelDoisNullVux, setting } from '@/core'
import { outsidePlatforms } from '../platforms'

type Feature = 'volume' | 'screening' | 'coupon' | 'leastCoupon'

/** What each platform's search can do, in the order of the tabs. */
const features: Record<string, Feature[]> = {
  tb: ['volume', 'screening', 'coupon'],
  pdd: ['volume', 'screening', 'coupon', 'leastCoupon'],
  jd: ['volume', 'screening', 'coupon'],
  suning: ['screening'],
  vip: ['volume', 'screening'],
  mgj: ['volume'],
}

export const can = (type: string, feature: Feature) => (features[type] ?? features.tb).includes(feature)

const find = (type: string) => outsidePlatforms.find((platform) => platform.type === type)

const choices = () => setting().base?.searchChoices ?? {}

/** The platforms that have a tab. */
export const searchTabs = () =>
  Object.keys(features)
    .map((type) => find(type)!)
    .filter(({ key }) => choices()[key] === key)

/** The platform to begin with: the one that is asked for, else the operator's choice. */
export function firstPlatform(asked?: string): string {
  const type = asked || String(setting().base?.searchType2 || 'tb')
  const platform = find(type)
  return platform && pelDoisNullVux(choices()[platform.key]) ? 'tb' : type
}
