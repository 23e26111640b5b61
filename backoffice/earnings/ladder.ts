import { levels } from '../accounts/levels.ts'
import { shareOf } from '../goods/commission.ts'

/** How long one can pay for, and how many months that is; without any, for good. */
export const terms: Record<string, { name: string; months?: number }> = {
  month: { name: 'VIP月卡', months: 1 },
  season: { name: 'VIP季卡', months: 3 },
  year: { name: 'VIP年卡', months: 12 },
  yongjiu: { name: '永久' },
}

/** What a level asks for. Whoever meets all of one way rises without paying; 0 asks for nothing. */
export interface Rung {
  id: number
  grade: number
  isMall: boolean
  /** Fans who have bought something: whom one invited, whom those did, and how many of each are a level below this. */
  fans?: { zhi: number; zhigrade: number; fei: number; feigrade: number }
  /** Orders of the team, own earnings and, in the mall, what the team spent there; money in cents. */
  results: { team: number; personage: number; volume: number }
  /** By term, in cents. */
  prices: Record<string, number>
}

const affiliate: Omit<Rung, 'id' | 'isMall'>[] = [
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

/** What the team has to spend in the mall, by grade. */
const volumes = [0, 200_000, 2_000_000, 20_000_000]

/**
 * The ways up of the platforms' goods and those of the mall. Both lead to the same levels; orders name a rung by its
 * id alone.
 */
export const ladder: Rung[] = [
  ...affiliate.map((rung) => ({ ...rung, id: rung.grade, isMall: false })),
  ...affiliate.map(({ grade, results, prices }) => ({
    id: 10 + grade,
    grade,
    isMall: true,
    prices,
    results: { ...results, volume: volumes[grade] },
  })),
]

/** What the same time would cost month by month; nothing where that is no more. */
export function formerPrice({ prices }: Rung, term: string) {
  const former = prices.month * (terms[term].months ?? 0)
  return former > prices[term] ? former : undefined
}

const keptBy = (grade: number) => shareOf({ paid: 100, rate: 1 }, grade)

/** What members of a grade have, as markup. */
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
