import type { Picture } from '../goods/catalogue.ts'
import type { Category, Kind } from '../goods/tables/index.ts'
import type { Postage } from './postage.ts'
import type { Store } from './stores.ts'

/** A variant of goods, such as a colour and size, with its own price and stock. */
export interface Variant {
  /** One value for each of the goods' `groups`, in the same order. */
  attr: string[]
  price: number
  stock: number
}

/** How much of the price a buyer may pay from a purse, and for how many purchases. */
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
  /** The names of the categories and further words, for the search. */
  shelf: string
  /** The kind and the selling points that the drawn pictures describe. Only goods with which the mall opened have them. */
  sort?: { category: Category; kind: Kind; boasts: string[] }
  title: string
  info: string
  pictures: Picture[]
  listPrice: number
  price: number
  /** Each group has its name first and then its values, such as 颜色, 白色, 黑色. Without variants there are none. */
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
  /** The commission as a fraction of the price. */
  rate: number
  volume: number
  score: number
  /** The amounts that buyers may pay from the balance and with points. Without it only the shop's rules count. */
  allowed?: { balance: Allowance; points: Allowance }
  /** For local shops: how many days the voucher can be used, if it isn't the usual time. */
  useDays?: number
  /** Whether a refund before shipping needs no consent of the merchant. */
  refundsAtOnce?: boolean
  /** An anchor's income for each piece. Without it that is the usual share. */
  forAnchor?: number
}

/** The variant with these values. */
export const variantOf = ({ variants }: MallGoods, attr: string[]) =>
  variants.find((variant) => variant.attr.join('|') === attr.join('|'))

/** Whether the goods have a variant with these values. Goods without variants have no values. */
export const isChoice = (goods: MallGoods, attr: string[]) =>
  goods.variants.length ? Boolean(variantOf(goods, attr)) : attr.length === 0

export const priceOf = (goods: MallGoods, attr: string[]) => variantOf(goods, attr)?.price ?? goods.price

/** The chosen values in the form that orders have: "颜色:白色;尺码:M;". */
export const choiceText = ({ groups }: MallGoods, attr: string[]) =>
  attr.map((value, index) => `${groups[index]?.[0]}:${value};`).join('')

/** The values in such a text, without their groups: "白色 M". */
export const valuesIn = (text: string) => [...text.matchAll(/:([^;]*);/g)].map(([, value]) => value).join(' ')

const sorted = (text: string) => text.split(';').sort().join(';')

/** The values of the variant that such a text names. The groups may stand in any order. */
export const choiceIn = (goods: MallGoods, text: string) =>
  goods.variants.find(({ attr }) => sorted(choiceText(goods, attr)) === sorted(text))?.attr ?? []
