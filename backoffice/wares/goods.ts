import type { Picture } from '../goods/catalogue.ts'
import type { Category, Kind } from '../goods/tables/index.ts'
import type { Postage } from './postage.ts'
import type { Store } from './stores.ts'

/** A choice that buyers have, with its own price and stock. */
export interface Variant {
  /** One value for each group, in their order. */
  attr: string[]
  price: number
  stock: number
}

/** The most of a price that may come from a purse, and at how many purchases. */
interface Allowance {
  most: number
  times: number
}

/** Z is the self-run mall, O are the local shops. */
export type ShopLetter = 'Z' | 'O'

/** Goods that the operator or a local shop sells itself. Money is in cents. */
export interface MallGoods {
  letter: ShopLetter
  id: string
  store: Store
  /** The ids of its categories, from the widest to the narrowest. */
  categories: number[]
  /** Their names: people search for those, too. */
  shelf: string
  /** What sort of goods it is and what its seller boasts of, where the pictures tell of it. */
  sort?: { category: Category; kind: Kind; boasts: string[] }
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
  /** The lowest grade that may buy it. */
  level: number
  /** The grade to which buying it raises a member. */
  grants?: number
  postage: Postage
  /** The part of the price that is shared with those who bring buyers. */
  rate: number
  volume: number
  score: number
  /** What buyers may pay from the balance and with points; without it the shop's rules alone decide. */
  allowed?: { balance: Allowance; points: Allowance }
  /** At a local shop: how many days one has to come for it, when it isn't as long as usual. */
  useDays?: number
  /** Whether buyers get their money back at once, as long as nothing was sent. */
  refundsAtOnce?: boolean
  /** What the anchor gets who sold a piece; the usual share when nobody has said. */
  forAnchor?: number
}

/** The choice with just these values. */
export const variantOf = ({ variants }: MallGoods, attr: string[]) =>
  variants.find((variant) => variant.attr.join('|') === attr.join('|'))

/** Whether somebody can buy these goods with these values: one of each group, and none where there are no groups. */
export const isChoice = (goods: MallGoods, attr: string[]) =>
  goods.variants.length ? Boolean(variantOf(goods, attr)) : attr.length === 0

export const priceOf = (goods: MallGoods, attr: string[]) => variantOf(goods, attr)?.price ?? goods.price

/** The chosen values as orders tell them: "颜色:白色;尺码:M;". */
export const choiceText = ({ groups }: MallGoods, attr: string[]) =>
  attr.map((value, place) => `${groups[place]?.[0]}:${value};`).join('')

/** The values alone that such a text tells: "白色 M". */
export const valuesIn = (text: string) => [...text.matchAll(/:([^;]*);/g)].map(([, value]) => value).join(' ')

const sorted = (text: string) => text.split(';').sort().join(';')

/** The values that such a text tells, in whatever order it names the groups: buyers choose as they like. */
export const choiceIn = (goods: MallGoods, text: string) =>
  goods.variants.find(({ attr }) => sorted(choiceText(goods, attr)) === sorted(text))?.attr ?? []
