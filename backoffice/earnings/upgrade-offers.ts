import { levels } from '../accounts/levels.ts'
import { shareOf } from '../goods/commission.ts'

/** For how long a level can be bought. Without `months` it is for ever. */
export const durations: Record<string, { name: string; months?: number }> = {
  month: { name: 'VIP月卡', months: 1 },
  season: { name: 'VIP季卡', months: 3 },
  year: { name: 'VIP年卡', months: 12 },
  yongjiu: { name: '永久' },
}

/**
 * One level with the ways to reach it. Members who meet all conditions of `fans`, or all of `results`, get it for free.
 */
export interface UpgradeOffer {
  id: number
  grade: number
  isMall: boolean
  /**
   * How many fans with orders are needed: `zhi` directly invited, `fei` further down. `zhigrade` and `feigrade` of them
   * need at least the grade below this one.
   */
  fans?: { zhi: number; zhigrade: number; fei: number; feigrade: number }
  /** Orders of the team, the member's own income, and what the team has spent in the mall. Money is in cents. */
  results: { team: number; personage: number; volume: number }
  /** The prices by duration, in cents. */
  prices: Record<string, number>
}

const affiliate: Omit<UpgradeOffer, 'id' | 'isMall'>[] = [
  {
    grade: 1,
    fans: { zhi: 5, zhigrade: 0, fei: 0, feigrade: 0 },
    results: { team: 20, personage: 10_000, volume: 0 },
    prices: { month: 1200, season: 3000, year: 8800 },
  },
  {
    grade: 2,
    fans: { zhi: 20, zhigrade: 5, fei: 10, feigrade: 0 },
    results: { team: 1000, personage: 500_000, volume: 0 },
    prices: { month: 4500, season: 11_800, year: 35_800 },
  },
  {
    grade: 3,
    fans: { zhi: 50, zhigrade: 10, fei: 100, feigrade: 20 },
    results: { team: 10_000, personage: 5_000_000, volume: 0 },
    prices: { month: 12_800, season: 32_800, year: 99_800, yongjiu: 268_000 },
  },
]

/** How much the team has to spend in the mall, by grade. In cents. */
const volumes = [0, 200_000, 2_000_000, 20_000_000]

/** The levels for platform goods and for the mall. Both lead to the same grades. Calls name an offer by its id. */
export const upgradeOffers: UpgradeOffer[] = [
  ...affiliate.map((offer) => ({ ...offer, id: offer.grade, isMall: false })),
  ...affiliate.map(({ grade, results, prices }) => ({
    id: 10 + grade,
    grade,
    isMall: true,
    prices,
    results: { ...results, volume: volumes[grade] },
  })),
]

/** The price of the same months bought one by one, in cents. `undefined` if that isn't more. */
export function formerPrice({ prices }: UpgradeOffer, duration: string) {
  const former = prices.month * (durations[duration].months ?? 0)
  return former > prices[duration] ? former : undefined
}

const keptBy = (grade: number) => shareOf({ paid: 100, rate: 1 }, grade)

/** The advantages of a grade, as markup. */
export function rightsOf(grade: number) {
  const { name, codeChanges } = levels[grade]
  const rights = [
    `返利比例${keptBy(grade)}%，${levels[grade - 1].name}为${keptBy(grade - 1)}%`,
    `可购买自营商城的${name}专享商品`,
    `邀请码可自定义${codeChanges}次`,
    '团队成员下单，按等级差获得团队收益',
  ]
  return `<ol>${rights.map((right) => `<li>${right}</li>`).join('')}</ol>`
}

export const rightsPicture = (grade: number) => ({
  title: levels[grade].name,
  subtitle: `返利比例提升至${keptBy(grade)}%`,
  emoji: ['seedling', 'glowing-star', 'gem-stone', 'crown'][grade],
  hue: [90, 38, 215, 275][grade],
})
