import type { Call } from '../endpoints.ts'
import { finalPrice, goodsOn, isBargain, type Goods } from './catalogue.ts'
import { commissionFor } from './commission.ts'
import { own } from '../own.ts'
import { page } from '../core/paging.ts'
import { platformOf, type Platform } from './platforms.ts'
import { hash } from '../core/random.ts'
import { card } from './records.ts'
import { chosen } from './search.ts'
import { tastesOf } from './tastes.ts'

type Selection = (list: readonly Goods[], call: Call) => readonly Goods[]

export const sorted = (list: readonly Goods[], value: (goods: Goods) => number) =>
  [...list].sort((one, other) => value(other) - value(one))

/** Begins with the categories in which the user has looked at goods lately. */
const liked: Selection = (list, call) => {
  const tastes = tastesOf(call)
  return tastes.length ? sorted(list, ({ heat, category }) => heat * (tastes.includes(category.id) ? 5 : 1)) : list
}

const fashion = ['女装', '男装', '鞋靴', '箱包', '配饰']

/** Selections by the names that page designs and topics use. An unknown name gives the hottest goods. */
const selections: Record<string, Selection> = {
  guesslike: liked,
  guessLike: liked,
  similarRecommend: liked,
  trend: (list) => list.filter(({ category }) => fashion.includes(category.name)),
  haveGoods: (list) => list.filter(({ hasVideo }) => hasVideo),
  juHuaSuan: (list) => list.filter((goods) => goods.letter === 'B' && isBargain(goods)),
  /** `material_id` 1: the most sold first; 2: those by which the user earns most first. */
  hotGoods: (list, { user, fields }) =>
    fields.material_id === '2'
      ? sorted(list, (goods) => commissionFor(user, { paid: finalPrice(goods), rate: goods.rate }).own)
      : sorted(list, ({ volume }) => volume),
  largeCoupon: (list) => sorted(list, ({ coupon }) => coupon),
  highCommission: (list) => sorted(list, ({ rate }) => rate),
  preferential: (list) => list.filter(isBargain),
  cheap: (list) => list.filter((goods) => finalPrice(goods) <= 990),
}

/** The goods of a platform that belong to the selection that a call names. */
export const selection = (platform: Platform, call: Call): readonly Goods[] =>
  own(selections, call.fields.specialtype)?.(goodsOn(platform), call) ?? goodsOn(platform)

/** A page of goods, filtered and sorted by the fields of a call. */
export function goodsPage(call: Call, goods: readonly Goods[]) {
  const { fields } = call
  // PDD's lists are snapshots: the last card names the one that the next page continues.
  const snapshot = [fields.specialtype, fields.cid, fields.keywords, fields.sort].join('|')
  const mark = { list_id: hash(snapshot).toString(36) }
  return page(chosen(goods, fields), fields, 20, (one) => ({ ...card(call, one), ...(one.letter === 'P' && mark) }))
}

/** A page of the goods that a call's fields select. */
export const selectedGoods = (call: Call) => goodsPage(call, selection(platformOf(call.fields.apitype), call))
