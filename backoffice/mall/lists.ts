import { lastingGrade } from '../accounts/grades.ts'
import { endpoints, type Call } from '../endpoints.ts'
import { page } from '../core/paging.ts'
import { byLikeness, ordersBy, wantedPrice } from '../goods/search.ts'
import { own } from '../own.ts'
import { goodsOf, soldBy, storesOf } from '../wares/shelves.ts'
import { type MallGoods } from '../wares/goods.ts'
import { distance, mallCard, storeCard, type Place } from '../wares/records.ts'
import type { Store } from '../wares/stores.ts'

const orders = ordersBy<MallGoods>(({ price }) => price)

function placeOf({ lng, lat }: Record<string, string>): Place | undefined {
  return Number(lng) && Number(lat) ? { lng: Number(lng), lat: Number(lat) } : undefined
}

/** Sorts shops by distance. Without a place their order stays. */
const nearest = (from: Place | undefined) => (one: Place, other: Place) =>
  from ? distance(from, one) - distance(from, other) : 0

/** City names come with or without "市". The mall delivers to all cities. */
const isInCity = ({ kind, city }: Store, wanted: string) => kind === 'mall' || !wanted || wanted.includes(city)

type Letter = MallGoods['letter']

/** Goods whose name or shop is like the words, or else those of a category with that name. */
function goodsCalled(name: string, list: MallGoods[]): MallGoods[] {
  const textOf = ({ letter, title, info, store, shelf }: MallGoods) =>
    title + info + store.name + (letter === 'O' ? store.line : shelf)
  const found = byLikeness(name, list, textOf)
  return found.length ? found : list.filter(({ shelf }) => shelf.includes(name))
}

/** The goods that a call asks for, in its order. By default the best sellers come first. */
export function goodsList({ office, user, fields }: Call, letter: Letter, from?: Place): MallGoods[] {
  const category = Number(fields.cid || 0)
  const isWanted = wantedPrice(fields)
  const near = nearest(from)
  const grade = user ? lastingGrade(office, user) : 0
  const fitting = [...goodsOf(office, letter)]
    .sort(orders.volume_desc)
    .filter(
      ({ categories, store, price, grants }) =>
        // Membership packages have lists of their own, without those that bring the user no higher level.
        (fields.buyUpgrade === '1' ? (grants ?? 0) > grade : !grants) &&
        (!fields.grade || grants === Number(fields.grade)) &&
        (!category || categories.includes(category)) &&
        (!fields.storeId || store.id === fields.storeId) &&
        isInCity(store, fields.city) &&
        isWanted(price),
    )
    .sort((one, other) => near(one.store, other.store))
  const found = fields.keywords ? goodsCalled(fields.keywords, fitting) : fitting
  const order = own(orders, fields.sort)
  return order ? found.sort(order) : found
}

function storeList({ office, fields }: Call, letter: Letter, from?: Place): Store[] {
  const category = Number(fields.cid || 0)
  const selling = new Set(
    goodsOf(office, letter)
      .filter(({ categories }) => !category || categories.includes(category))
      .map(({ store }) => store),
  )
  const fitting = [...storesOf(office, letter === 'Z' ? 'mall' : 'o2o')]
    .sort((one, other) => soldBy(office, other) - soldBy(office, one))
    .filter((store) => selling.has(store) && isInCity(store, fields.city))
    .sort(nearest(from))
  return fields.keywords ? byLikeness(fields.keywords, fitting, ({ name, line }) => name + line) : fitting
}

export const lists = endpoints({
  /** Goods of the mall or of local shops. With an `attr` other than "G" it lists the shops. */
  'mall_goods_list/index'(call) {
    const { fields } = call
    const letter = fields.apitype === 'o2o' ? 'O' : 'Z'
    const from = letter === 'O' ? placeOf(fields) : undefined
    return fields.attr && fields.attr !== 'G'
      ? page(storeList(call, letter, from), fields, 20, (store) => storeCard(call, store, from))
      : page(goodsList(call, letter, from), fields, 20, (goods) => mallCard(call, goods, from))
  },
})
