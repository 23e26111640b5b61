import { categoryTree, localTree, wayTo } from '../goods/branches.ts'
import type { Picture } from '../goods/catalogue.ts'
import { cents, price as asPrice } from '../money.ts'
import type { MallGoods, ShopLetter } from './goods.ts'
import { allNames } from '../goods/tables/index.ts'
import { freeDelivery, postageTemplates } from './postage.ts'
import type { Store } from './stores.ts'

/** The states of goods, by the app's numbers. */
export const stands = { off: 0, onSale: 1, inReview: 2, refused: 3 }

/** Goods that a merchant has changed or added. */
export interface Ware {
  letter: ShopLetter
  id: string
  storeId: string
  stand: number
  /** Whether the merchant has submitted the last change for review. */
  isSubmitted: boolean
  /** Why they were refused. */
  reason: string
  /** When the review ends, in seconds. */
  due?: number
  /** When they were made. Seconds. */
  time: number
  /** The main one first. */
  pictures: Picture[]
  /**
   * Everything else, under the names that the app's form has for it. Of goods with which the shop opened it has only what the
   * merchant has changed.
   */
  filledIn: Form
}

/** The fields of the app's form, by name. */
export type Form = Record<string, string>

export const isForSale = ({ stand }: Pick<Ware, 'stand'>) => stand === stands.onSale

export const treeFor = (letter: ShopLetter) => (letter === 'Z' ? categoryTree : localTree)

const amount = (text: string | undefined) => cents(text) ?? 0

/** The app sends switches as "1" or as "true". */
export const isOn = (text = '') => text === '1' || text === 'true'

function postageIn(letter: ShopLetter, form: Form) {
  if (letter === 'Z') return postageTemplates.find(({ id }) => id === Number(form.postage_id))?.postage ?? freeDelivery
  return isOn(form.is_postage) ? freeDelivery : { ...freeDelivery, fee: amount(form.postage) }
}

/** How much a buyer may pay from a purse, and for how many purchases. */
const allowance = (form: Form, purse: 'balance' | 'integral') => ({
  most: isOn(form[purse]) ? amount(form[`${purse}_bai`]) : 0,
  times: Number(form[`${purse}_astrict`]) || 0,
})

/** The price, and who gets how much of it. The prices of all variants change by the same amount. */
function priceIn(form: Form, before: Pick<MallGoods, 'price' | 'variants'>) {
  const price = amount(form.discount_price)
  const dearer = price - before.price
  return {
    price,
    variants: before.variants.map((one) => ({ ...one, price: Math.max(one.price + dearer, 1) })),
    rate: price ? Math.max(1 - amount(form.supply_price) / price, 0) : 0,
    allowed: { balance: allowance(form, 'balance'), points: allowance(form, 'integral') },
    forAnchor: isOn(form.is_live_broadcast) ? amount(form.promotion) : 0,
  }
}

/** New goods, before their merchant has filled in anything. */
const blank = {
  title: '',
  info: '',
  categories: [],
  shelf: '',
  listPrice: 0,
  price: 0,
  groups: [],
  variants: [],
  stock: 0,
  quota: 0,
  level: 0,
  postage: freeDelivery,
  rate: 0,
  volume: 0,
  score: 5,
}

/** Goods as buyers see them. What the merchant hasn't filled in stays as it was when the shop opened. */
export function goodsFrom(ware: Ware, store: Store, before: Omit<MallGoods, keyof Ware | 'store'> = blank): MallGoods {
  const { letter, id, pictures, filledIn: form } = ware
  const way = wayTo(treeFor(letter), Number(form.cid))
  return {
    ...before,
    letter,
    id,
    store,
    pictures,
    title: form.title ?? before.title,
    info: form.info ?? before.info,
    ...(form.cid && { categories: way.map((branch) => branch.id), shelf: allNames(...way) }),
    ...(form.discount_price && priceIn(form, before)),
    ...(form.price && { listPrice: amount(form.price) }),
    ...(form.quota && { quota: Number(form.quota) }),
    ...((form.postage || form.postage_id) && { postage: postageIn(letter, form) }),
    ...(form.end_time && { useDays: Number(form.end_time) || undefined }),
    ...(form.is_quick_refund && { refundsAtOnce: isOn(form.is_quick_refund) }),
  }
}

/** The operator's rules for the goods of a shop, in per cent. */
export interface Terms {
  /** The operator's commission. */
  rate: number
  /** Whether merchants can't choose a higher commission. */
  isFixed: boolean
  /** The largest share of a price that can be paid from the balance. */
  balance: number
  /** The largest share of a price that can be paid with points. */
  points: number
}

/** Fields that are changed together: each is only right with the others. */
const together = [
  [
    'discount_price',
    'supply_price',
    'commission',
    'balance',
    'balance_astrict',
    'balance_bai',
    'integral',
    'integral_astrict',
    'integral_bai',
    'is_live_broadcast',
    'promotion',
  ],
  ['is_postage', 'postage'],
]

/** A field that was never set is 0. */
const numberIn = (text = '0') => (isOn(text) ? 1 : text === 'false' ? 0 : Number(text))

/** The app sends "5" for "5.00" and "true" for "1". */
const isSame = (one?: string, other?: string) => one === other || numberIn(one) === numberIn(other)

/** The fields that a merchant has changed. If one field of a group in `together` has changed, all fields of the group count. */
export function changesIn(form: Form, before: Form): Form {
  const isChanged = (name: string) => !isSame(form[name], before[name])
  const names = Object.keys(form).filter((name) =>
    (together.find((part) => part.includes(name)) ?? [name]).some(isChanged),
  )
  return Object.fromEntries(names.map((name) => [name, form[name]]))
}

/** The supply price and the commission that make up the price. The commission is rounded down to two decimals. */
function madeOf({ price, rate }: MallGoods, terms: Terms) {
  const wanted = Math.floor((10_000 * rate) / (1 - rate)) / 100
  const commission = terms.isFixed ? terms.rate : Math.max(wanted, terms.rate)
  // In whole numbers. With fractions, the result may be a little less than a whole cent, and would be rounded down.
  const supply = Math.floor((price * 10_000) / (10_000 + Math.round(commission * 100)))
  return { commission: commission.toFixed(2), supply_price: asPrice(supply) }
}

/** The number of purchases with balance or points for goods without such a limit. */
const anyNumber = '99'

/** The form of goods that are as they were when the shop opened. */
export function formOf(goods: MallGoods, terms: Terms): Form {
  const { letter, categories, title, info, listPrice, price, quota, postage } = goods
  // The narrowest category of some goods isn't in the tree. Then the next wider one is used.
  const cid = categories.findLast((id) => wayTo(treeFor(letter), id).length) ?? ''
  const template = postageTemplates.find((one) => one.postage === postage) ?? postageTemplates[0]
  const part = (share: number) => asPrice(Math.floor((price * share) / 100))
  return {
    title,
    info,
    cid: String(cid),
    price: asPrice(listPrice),
    discount_price: asPrice(price),
    ...madeOf(goods, terms),
    balance: '1',
    balance_astrict: anyNumber,
    balance_bai: part(terms.balance),
    integral: '1',
    integral_astrict: anyNumber,
    integral_bai: part(terms.points),
    ...(letter === 'Z'
      ? { postage_id: String(template.id), quota: String(quota) }
      : { postage: asPrice(postage.fee), is_postage: postage.fee ? '0' : '1' }),
  }
}
