import type { Call } from '../endpoints.ts'
import { finalPrice, goodsOn, isBargain, type Goods } from './catalogue.ts'
import { commissionFor } from './commission.ts'
import { own } from '../own.ts'
import { page } from './paging.ts'
import { platformOf } from './platforms.ts'
import { hash } from './random.ts'
import { card } from './records.ts'
import { chosen } from './search.ts'
import { tastesOf } from './tastes.ts'

type Selection = (list: readonly Goods[], call: Call) => readonly Goods[]

const sorted = (list: readonly Goods[], value: (goods: Goods) => number) =>
  [...list].sort((one, other) => value(other) - value(one))

/** Selections that page designs ask for by name. A name that isn't here means the hottest goods. */
const selections: Record<string, Selection> = {
  guesslike(list, call) {
    const tastes = tastesOf(call)
    return tastes.length ? sorted(list, ({ heat, category }) => heat * (tastes.includes(category.id) ? 5 : 1)) : list
  },
  /** 1: what sells most, 2: what earns most. */
  hotGoods: (list, { user, fields }) =>
    fields.material_id === '2'
      ? sorted(list, (goods) => commissionFor(user, { paid: finalPrice(goods), rate: goods.rate }).own)
      : sorted(list, ({ volume }) => volume),
  largeCoupon: (list) => sorted(list, ({ coupon }) => coupon),
  highCommission: (list) => sorted(list, ({ rate }) => rate),
  preferential: (list) => list.filter(isBargain),
  cheap: (list) => list.filter((goods) => finalPrice(goods) <= 990),
}

/** A page of the goods that a call's fields select. */
export function selectedGoods(call: Call) {
  const { fields } = call
  const platform = platformOf(fields.apitype)
  const selected = own(selections, fields.specialtype)?.(goodsOn(platform), call) ?? goodsOn(platform)
  // PDD's lists are snapshots: the last card names the one that the next page continues.
  const snapshot = [fields.specialtype, fields.cid, fields.keywords, fields.sort].join('|')
  const mark = platform === 'pdd' ? { list_id: hash(snapshot).toString(36) } : {}
  return page(chosen(selected, fields), fields, 20, (goods) => ({ ...card(call, goods), ...mark }))
}
