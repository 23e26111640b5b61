import type { Picture } from '../goods/catalogue.ts'
import { dice, type Dice } from '../goods/random.ts'
import { categories, type Category, type Kind, type Subcategory } from '../goods/tables/index.ts'
import { hallOf, localShops, mallShops, type LocalShop, type Store } from './stores.ts'

/** A choice that buyers have, with its own price and stock. */
export interface Variant {
  /** One value for each group, in their order. */
  attr: string[]
  price: number
  stock: number
}

/** Goods that the operator or a local shop sells itself. Money is in cents. */
export interface MallGoods {
  letter: 'Z' | 'O'
  id: string
  store: Store
  /** The ids of its categories, from the widest to the narrowest. */
  categories: number[]
  /** Their names: people search for those, too. */
  shelf: string
  title: string
  info: string
  pictures: Picture[]
  listPrice: number
  price: number
  /** Names of the groups, each followed by its values; none when there is nothing to choose. */
  groups: string[][]
  variants: Variant[]
  stock: number
  /** How many one person may buy, 0 for any number. */
  quota: number
  /** The store's coupon for these goods. */
  coupon?: { from: number; off: number }
  /** What delivery costs; nothing when it is free. */
  postage: number
  /** The part of the price that is shared with those who bring buyers. */
  rate: number
  volume: number
  score: number
}

const quotas = [0, 0, 0, 0, 2, 5]

/** Sizes and packs cost more from one to the next; colours and tastes all cost the same. */
const isSize = (value: string) => /[\d装套]/.test(value)

function variantsOf({ variants }: Kind, price: number, roll: Dice): Variant[] {
  return variants.map((value, place) => ({
    attr: [value],
    price: price + (isSize(value) ? place * Math.round(price / 500) * 100 : 0),
    stock: roll.chance(0.1) ? 0 : roll.between(5, 200),
  }))
}

const stockOf = (variants: Variant[]) => variants.reduce((sum, { stock }) => sum + stock, 0)

function selfRun(store: Store, category: Category, subcategory: Subcategory, kind: Kind, id: number): MallGoods {
  const roll = dice(`self-run ${kind.id} ${id}`)
  const boasts = roll.some(kind.boasts, 2)
  const listPrice = Math.round(roll.skewed(...kind.price)) * 100
  const price = Math.max(Math.round((listPrice * roll.between(62, 88)) / 10_000) * 100 - 10, 990)
  const variants = variantsOf(kind, price, roll)
  const hue = roll.between(0, 359)
  return {
    letter: 'Z',
    id: String(id),
    store,
    categories: [category.id, subcategory.id, kind.id],
    shelf: `${category.name} ${subcategory.name} ${kind.name}`,
    title: `${store.name.slice(0, 4)} ${boasts.join('')}${kind.name} ${roll.pick(kind.uses)}`,
    info: `${boasts.join('、')}，七天无理由退换`,
    pictures: [0, 1, 2, 3].map((place) => ({
      icon: kind.icons[place % kind.icons.length],
      hue: (hue + place * 80) % 360,
    })),
    listPrice: Math.max(listPrice, price),
    price,
    groups: [['规格', ...kind.variants]],
    variants,
    stock: stockOf(variants),
    quota: roll.pick(quotas),
    coupon: store.promotion.off && price > store.promotion.from ? store.promotion : undefined,
    postage: price < 5000 ? 600 : 0,
    rate: roll.between(8, 25) / 100,
    volume: roll.skewed(30, 20_000),
    score: roll.between(42, 50) / 10,
  }
}

const tea = '龙井茶'

/** Two of each sort that people buy again; the tea comes from the tea merchant. */
const mallGoods = categories.flatMap((category) =>
  category.children.flatMap((subcategory) =>
    subcategory.kinds
      .filter((kind, place) => place % 2 === 0 || kind.name === tea)
      .flatMap((kind) => {
        const store = kind.name === tea ? mallShops[0] : hallOf(category.id)
        return [1, 2].map((copy) => selfRun(store, category, subcategory, kind, kind.id * 10 + copy))
      }),
  ),
)

const local = (shop: LocalShop): MallGoods[] =>
  shop.trade.offers.map((offer, place) => {
    const id = `${shop.id}${place + 1}`
    const roll = dice(`local ${id}`)
    const stock = roll.between(20, 500)
    const price = Math.round((offer.sellingPrice * roll.between(92, 112)) / 10) * 10
    return {
      letter: 'O',
      id,
      store: shop,
      categories: [shop.group.id, shop.trade.id],
      shelf: `${shop.group.name} ${shop.trade.name}`,
      title: `${shop.chain} ${offer.title}`,
      info: offer.info,
      pictures: [0, 1, 2].map((turn) => ({ icon: offer.icon, hue: (shop.logo.hue + place * 60 + turn * 110) % 360 })),
      listPrice: offer.price * 100,
      price,
      groups: [],
      variants: [],
      stock,
      quota: 0,
      coupon: shop.promotion.off && price > shop.promotion.from ? shop.promotion : undefined,
      postage: shop.delivery ? roll.pick([0, 300, 500]) : 0,
      rate: roll.between(3, 12) / 100,
      volume: roll.skewed(20, 8000),
      score: Math.min(shop.score + roll.between(-3, 3) / 10, 5),
    }
  })

const localGoods = localShops.flatMap(local)

export const goodsOf = (letter: MallGoods['letter']): readonly MallGoods[] => (letter === 'Z' ? mallGoods : localGoods)

const byId = {
  Z: new Map(mallGoods.map((goods) => [goods.id, goods])),
  O: new Map(localGoods.map((goods) => [goods.id, goods])),
}

export const findMallGoods = (letter: MallGoods['letter'], id: string | undefined) => byId[letter].get(id ?? '')
