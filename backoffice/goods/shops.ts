import { dice, digits, hash } from '../core/random.ts'
import type { Letter } from './platforms.ts'
import type { Category } from './tables/index.ts'

/** A shop on an outside platform. */
export interface Shop {
  id: string
  name: string
  logo: { icon: string; hue: number }
  /** How buyers rate what was described, the service and the delivery, each out of 5. */
  scores: { described: number; service: number; delivery: number }
}

const owners = '小满 阿宁 南巷 橘子 三木 陈小姐 老街 白露 木木 隔壁 阿布 西柚 七七 山茶 豆豆 林深'.split(' ')

const names: Record<Letter, (category: Category, brand: string, owner: string) => string> = {
  B: (_, brand) => `${brand}官方旗舰店`,
  C: ({ shops }, _, owner) => `${owner}${shops[hash(owner) % shops.length]}`,
  J: (_, brand) => `${brand}京东自营旗舰店`,
  P: ({ name }, brand, owner) => (hash(owner) % 3 ? `${brand}官方旗舰店` : `${owner}${name}源头工厂店`),
  W: (_, brand) => `${brand}品牌特卖`,
  M: ({ shops }, _, owner) => `${owner}${shops[hash(owner) % shops.length]}`,
  S: (_, brand) => `${brand}苏宁自营旗舰店`,
}

/** The shop that sells this brand's goods on a platform. Shops with the same name are the same shop. */
export function shopOf(letter: Letter, category: Category, brand: string, seed: string): Shop {
  const name = names[letter](category, brand, dice(`owner ${seed}`).pick(owners))
  const roll = dice(`shop ${letter} ${name}`)
  const score = () => roll.between(46, 50) / 10
  return {
    id: digits(`shop ${letter} ${name}`, 9),
    name,
    logo: { icon: category.children[0].kinds[0].icons[0], hue: roll.between(0, 359) },
    scores: { described: score(), service: score(), delivery: score() },
  }
}
