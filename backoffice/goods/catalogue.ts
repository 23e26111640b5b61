import { platformOf, platforms, type Letter, type Platform } from './platforms.ts'
import { dice, digits, type Dice } from '../core/random.ts'
import { shopOf, type Shop } from './shops.ts'
import { categories, type Category, type Kind, type Subcategory } from './tables/index.ts'

export interface Picture {
  icon: string
  hue: number
  /** Where an uploaded picture lies. Places that can only show drawings use `icon` and `hue` instead. */
  upload?: string
}

/** Goods of an outside platform, as its sellers offer them. Money is in cents. */
export interface Goods {
  letter: Letter
  type: Platform
  id: string
  title: string
  shortTitle: string
  intro: string
  category: Category
  subcategory: Subcategory
  kind: Kind
  /** Selling points: some of those that `kind` has. */
  boasts: string[]
  /** The maker. Titles of small shops leave it out. */
  brand: string
  shop: Shop
  /** The first is the main picture. */
  pictures: Picture[]
  price: number
  coupon: number
  /** The least amount for which the coupon can be used. */
  couponFrom: number
  /** The commission that the platform pays, as a fraction of the price. */
  rate: number
  volume: number
  /** How popular the goods are. Lists without another order begin with the most popular ones. */
  heat: number
  hasVideo: boolean
  /** The buyer's own order may earn nothing, because the platform sells the same goods for less elsewhere. */
  compared: boolean
}

interface Habits {
  title: (words: {
    brand: string
    name: string
    boasts: string[]
    uses: string[]
    variant: string
    promise: string
  }) => string
  /** Share of the goods that have a coupon. */
  coupons: number
  volume: [number, number]
}

const promises = ['万人团', '退货包运费', '品牌直降', '源头直发', '买贵必赔']

const habits: Record<Letter, Habits> = {
  B: {
    title: ({ brand, name, boasts, uses, variant }) =>
      `${brand}${boasts[0]}${boasts[1]}${name}${uses[0]}${boasts[2]}${variant}`,
    coupons: 0.8,
    volume: [200, 200_000],
  },
  C: {
    title: ({ name, boasts, uses }) => `${boasts[0]}${boasts[1]}${name}${uses[0]}${uses[1]}${boasts[2]}`,
    coupons: 0.75,
    volume: [20, 30_000],
  },
  J: {
    title: ({ brand, name, boasts, uses, variant }) =>
      `${brand} ${name} ${boasts[0]}${boasts[1]} ${uses[0]} ${variant}`,
    coupons: 0.65,
    volume: [100, 500_000],
  },
  P: {
    title: ({ name, boasts, uses, promise }) => `【${promise}】${boasts[0]}${name}${uses[0]}${boasts[1]}${uses[1]}`,
    coupons: 0.9,
    volume: [500, 900_000],
  },
  W: {
    title: ({ brand, name, boasts, variant }) => `${brand} ${boasts[0]}${boasts[1]}${name} ${variant}`,
    coupons: 0.2,
    volume: [20, 20_000],
  },
  M: {
    title: ({ name, boasts, uses }) => `${uses[0]}必备 ${boasts[0]}${boasts[1]}${name}`,
    coupons: 0.5,
    volume: [20, 9000],
  },
  S: {
    title: ({ brand, name, boasts, uses, variant }) => `${brand} ${boasts[0]}${name} ${uses[0]} ${variant}`,
    coupons: 0.4,
    volume: [20, 50_000],
  },
}

const closings = [
  '到手价比平时低一大截，喜欢就别等。',
  '回购率很高的一款，闭眼入。',
  '送运费险，不喜欢随时退。',
  '评论区清一色好评，囤货正当时。',
  '活动价随时恢复，先领券再说。',
]

/** Rounds yuan to a price as shops write it, in cents. */
function shopPrice(yuan: number): number {
  if (yuan < 30) return Math.floor(yuan) * 100 + 90
  const step = yuan < 1000 ? 10 : 100
  return (Math.max(Math.round(yuan / step), 1) * step - 1) * 100
}

const couponAmounts = [2, 3, 5, 8, 10, 15, 20, 30, 40, 50, 60, 80, 100, 150, 200, 300, 500].map((yuan) => yuan * 100)

function couponFor(price: number, roll: Dice): number {
  const fitting = couponAmounts.filter((amount) => amount > price * 0.06 && amount < price * 0.45)
  return fitting.length ? roll.pick(fitting) : 0
}

function picturesOf({ icons }: Kind, roll: Dice): Picture[] {
  const first = roll.between(0, 359)
  return Array.from({ length: roll.between(3, 5) }, (_, index) => ({
    icon: icons[index % icons.length],
    hue: (first + index * 75) % 360,
  }))
}

function make(letter: Letter, category: Category, subcategory: Subcategory, kind: Kind, number: number): Goods {
  const seed = `${letter} ${subcategory.id} ${kind.name} ${number}`
  const roll = dice(seed)
  const brand = roll.pick(category.brands)
  const boasts = roll.some(kind.boasts, 3)
  const uses = roll.some(kind.uses, 2)
  const habit = habits[letter]
  const price = shopPrice(roll.skewed(...kind.price))
  const coupon = roll.chance(habit.coupons) ? couponFor(price, roll) : 0
  const volume = roll.skewed(...habit.volume)

  return {
    letter,
    type: platforms[letter].type,
    id: digits(seed, platforms[letter].idLength),
    title: habit.title({
      brand,
      name: kind.name,
      boasts,
      uses,
      variant: roll.pick(kind.variants),
      promise: roll.pick(promises),
    }),
    shortTitle: `${boasts[0]}${kind.name}`,
    intro: `${boasts.join('，')}！${uses.join('、')}都合适，${roll.pick(closings)}`,
    category,
    subcategory,
    kind,
    boasts,
    brand,
    shop: shopOf(letter, category, brand, seed),
    pictures: picturesOf(kind, roll),
    price,
    coupon,
    couponFrom: Math.floor(price / 100) * 100,
    rate: roll.between(category.rate[0] * 10, category.rate[1] * 10) / 1000,
    volume,
    heat: Math.sqrt(volume) * (0.2 + roll.next()),
    hasVideo: platforms[letter].type === 'tb' && roll.chance(0.45),
    compared: platforms[letter].type === 'tb' && roll.chance(0.02),
  }
}

/** The platforms that sell goods of each kind, one letter for each goods. */
const offers = [...'BBBBCCCCCCJJJJJPPPPP'] as Letter[]

const madeOf = (category: Category) =>
  category.children.flatMap((subcategory) =>
    subcategory.kinds.flatMap((kind) =>
      [...offers, ...category.also, ...category.also, ...category.also].map((letter, number) =>
        make(letter, category, subcategory, kind, number),
      ),
    ),
  )

/** All goods of the outside platforms, the hottest first. */
export const catalogue: readonly Goods[] = categories.flatMap(madeOf).sort((one, other) => other.heat - one.heat)

const types = [...new Set(catalogue.map(({ type }) => type))]

const byPlatform = new Map(types.map((type) => [type, catalogue.filter((goods) => goods.type === type)]))

/** All goods of a platform, the hottest first. */
export const goodsOn = (platform: Platform): readonly Goods[] => byPlatform.get(platform)!

const byId = new Map(catalogue.map((goods) => [`${goods.type} ${goods.id}`, goods]))

export const findGoods = (type: Platform, id: string | undefined): Goods | undefined => byId.get(`${type} ${id}`)

/** The goods that a call names, with `apitype` and `goodsid` or with `type` and `id`. */
export const goodsNamed = (fields: Record<string, string>) =>
  findGoods(platformOf(fields.apitype || fields.type), fields.goodsid || fields.id)

/** The price after the coupon. */
export const finalPrice = ({ price, coupon }: Pick<Goods, 'price' | 'coupon'>) => price - coupon

export const isBargain = ({ price, coupon }: Goods) => coupon > price * 0.25
