import { goodsTree, localTree, wayTo } from '../goods/branches.ts'
import type { Picture } from '../goods/catalogue.ts'
import { cents, price as asPrice } from '../money.ts'
import type { MallGoods, ShopLetter } from './goods.ts'
import { allNames } from '../goods/tables/index.ts'
import { freeDelivery, postageTemplates } from './postage.ts'
import type { Store } from './stores.ts'

/** Where goods stand with the operator, under the app's numbers. */
export const stands = { off: 0, onSale: 1, inReview: 2, refused: 3 }

/** Goods as their merchant has filled them in. */
export interface Ware {
  letter: ShopLetter
  id: string
  storeId: string
  stand: number
  /** Whether the merchant has handed them in since the last change. */
  isSubmitted: boolean
  /** Why they were refused. */
  reason: string
  /** When the operator's reviewer will have looked at them, in seconds. */
  due?: number
  /** When they were made. Seconds. */
  time: number
  /** The main one first. */
  pictures: Picture[]
  /** Everything else, under the names that the app's form has for it. */
  form: Record<string, string>
}

export const isForSale = ({ stand }: Pick<Ware, 'stand'>) => stand === stands.onSale

export const treeFor = (letter: ShopLetter) => (letter === 'Z' ? goodsTree : localTree)

const amount = (text: string | undefined) => cents(text) ?? 0

/** Switches come as they were set, and go as numbers. */
export const isOn = (text = '') => text === '1' || text === 'true'

function postageIn(letter: ShopLetter, form: Ware['form']) {
  if (letter === 'Z') return postageTemplates.find(({ id }) => id === Number(form.postage_id))?.postage ?? freeDelivery
  return isOn(form.is_postage) ? freeDelivery : { ...freeDelivery, fee: amount(form.postage) }
}

/** What a buyer may pay from a purse. Once a merchant allows no more purchases with it, that is nothing. */
const allowance = (form: Ware['form'], purse: 'balance' | 'integral') => ({
  most: isOn(form[purse]) ? amount(form[`${purse}_bai`]) : 0,
  times: Number(form[`${purse}_astrict`]) || 0,
})

/** What new goods begin with. */
const blank = { groups: [], variants: [], stock: 0, level: 0, volume: 0, score: 5 }

/** Goods as buyers see them. Their choices are those they opened with, each as much dearer as the merchant wants. */
export function goodsFrom({ letter, id, form, pictures }: Ware, store: Store, before?: MallGoods): MallGoods {
  const way = wayTo(treeFor(letter), Number(form.cid))
  const price = amount(form.discount_price)
  const dearer = before ? price - before.price : 0
  return {
    ...(before ?? blank),
    letter,
    id,
    store,
    pictures,
    price,
    categories: way.map((branch) => branch.id),
    shelf: allNames(...way),
    title: form.title,
    info: form.info ?? '',
    listPrice: amount(form.price),
    variants: (before?.variants ?? []).map((one) => ({ ...one, price: Math.max(one.price + dearer, 1) })),
    quota: Number(form.quota) || 0,
    postage: postageIn(letter, form),
    rate: price ? Math.max(1 - amount(form.supply_price) / price, 0) : 0,
    allowed: { balance: allowance(form, 'balance'), points: allowance(form, 'integral') },
    useDays: Number(form.end_time) || undefined,
    refundsAtOnce: isOn(form.is_quick_refund),
    forAnchor: isOn(form.is_live_broadcast) ? amount(form.promotion) : 0,
  }
}

/** What a shop settles for all its goods, in per cent of what it wants for them. */
export interface Terms {
  /** The operator's rate, and whether it is the only one. */
  rate: number
  isFixed: boolean
  balance: number
  points: number
}

/** What a price is made of: the supplier's part, and the commission on it that comes closest from below. */
function madeOf({ price, rate }: MallGoods, terms: Terms) {
  const wanted = Math.floor((10_000 * rate) / (1 - rate)) / 100
  const commission = terms.isFixed ? terms.rate : Math.max(wanted, terms.rate)
  // In whole numbers: with fractions, what is a whole cent falls short of it.
  const supply = Math.floor((price * 10_000) / (10_000 + Math.round(commission * 100)))
  return { commission: commission.toFixed(2), supply_price: asPrice(supply) }
}

/** How often buyers may use balance and points for goods that no merchant has limited. */
const anyNumber = '99'

/** The form of goods that are as they were when the shop opened. */
export function formOf(goods: MallGoods, terms: Terms): Ware['form'] {
  const { letter, categories, title, info, listPrice, price, quota, postage } = goods
  // Some sorts are too special for a category of their own.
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
