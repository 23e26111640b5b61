import { standardRules } from '../accounts/people.ts'
import { letGo } from '../core/uploads.ts'
import { slice, type Office } from '../office.ts'
import type { MallGoods, ShopLetter } from './goods.ts'
import { localGoods } from './local-offers.ts'
import { selfRunGoods } from './self-run.ts'
import { soldSince } from './stock.ts'
import { localShops, mallShops, newShop, type Store } from './stores.ts'
import { changesIn, formOf, goodsFrom, isForSale, stands, type Form, type Ware } from './wares.ts'

/*
 * The shops and their goods. Those with which an office opens come with the source. Merchants' changes and additions are
 * stored. The functions below give both together.
 */

/** How many pieces each shop had sold when the office opened, by its id. */
const sales = new Map<string, number>()
for (const { store, volume } of [...selfRunGoods, ...localGoods])
  sales.set(store.id, (sales.get(store.id) ?? 0) + volume)

export const soldBy = (office: Office, { id }: Store) => (sales.get(id) ?? 0) + soldSince(office, id)

/** The fields of a shop that its merchant can change. */
export type ShopChanges = Partial<Omit<Store, 'kind' | 'id'>>

interface Changes {
  /** Shops of merchants who came later. */
  opened: Store[]
  shops: Partial<Record<string, ShopChanges>>
  wares: Ware[]
  lastId: number
}

/** The goods with which an office opens. */
export const openingGoods: Record<ShopLetter, readonly MallGoods[]> = { Z: selfRunGoods, O: localGoods }

const opened = new Map([...selfRunGoods, ...localGoods].map((goods) => [goods.letter + goods.id, goods]))

/**
 * Goods as they were when the office opened; `undefined` for those that came later. Reviews, coupons and videos of the first
 * day are worked out from them, so that they stay the same when merchants change their goods.
 */
export const asOpened = ({ letter, id }: Pick<MallGoods, 'letter' | 'id'>) => opened.get(letter + id)

const standardTerms = { rate: 0, isFixed: false, balance: standardRules.bai, points: standardRules.jifen }

/**
 * Earlier releases kept the whole form. For goods that were only taken off the shelf they made one up, without the fields that
 * only the app sends, such as `is_hot`.
 */
const changesSince = (goods: MallGoods, form: Form): Form =>
  form.is_hot ? changesIn(form, formOf(goods, standardTerms)) : {}

const changes = slice('shelves', (): Changes => ({ opened: [], shops: {}, wares: [], lastId: 90_000_000 }), {
  upgrade({ wares }) {
    for (const ware of wares as (Ware & { form?: Form })[]) {
      const { form } = ware
      const first = asOpened(ware)
      if (form) ware.filledIn = first ? changesSince(first, form) : form
      delete ware.form
    }
  },
})

interface Shelf {
  /** The goods that buyers see. */
  forSale: readonly MallGoods[]
  /** All goods by id, also those that aren't for sale. */
  known: Map<string, MallGoods>
  /** The ids of goods that aren't for sale now. */
  hidden: Set<string>
}

interface Shelves extends Record<ShopLetter, Shelf> {
  mall: Store[]
  o2o: Store[]
  stores: Map<string, Store>
}

function arrange({ opened, shops, wares }: Changes): Shelves {
  const renewed = (store: Store): Store => (shops[store.id] ? { ...store, ...shops[store.id] } : store)
  const [mall, o2o] = [[...mallShops, ...opened].map(renewed), localShops.map(renewed)]
  const stores = new Map([...mall, ...o2o].map((store) => [store.id, store]))

  function shelf(letter: ShopLetter): Shelf {
    const known = new Map(
      openingGoods[letter].map((goods) => {
        const store = stores.get(goods.store.id)!
        return [goods.id, store === goods.store ? goods : { ...goods, store }]
      }),
    )
    const own = wares.filter((ware) => ware.letter === letter)
    for (const ware of own) known.set(ware.id, goodsFrom(ware, stores.get(ware.storeId)!, known.get(ware.id)))
    const hidden = new Set(own.filter((ware) => !isForSale(ware)).map(({ id }) => id))
    return { known, hidden, forSale: [...known.values()].filter(({ id }) => !hidden.has(id)) }
  }
  return { mall, o2o, stores, Z: shelf('Z'), O: shelf('O') }
}

/** The shelves of each office, until something changes. */
const arranged = new WeakMap<Changes, Shelves>()

function shelvesOf(office: Office): Shelves {
  const known = changes(office)
  const shelves = arranged.get(known) ?? arrange(known)
  arranged.set(known, shelves)
  return shelves
}

export const storesOf = (office: Office, kind: Store['kind']): readonly Store[] => shelvesOf(office)[kind]

export const findStore = (office: Office, id: string | undefined) => shelvesOf(office).stores.get(id ?? '')

/** All goods that are for sale, in the mall or in local shops. */
export const goodsOf = (office: Office, letter: ShopLetter) => shelvesOf(office)[letter].forSale

export const goodsIn = (office: Office, { kind, id }: Store): MallGoods[] =>
  goodsOf(office, kind === 'mall' ? 'Z' : 'O').filter(({ store }) => store.id === id)

/** All goods of a shop, also those that aren't for sale now. */
export const allGoodsIn = (office: Office, { kind, id }: Store): MallGoods[] =>
  [...shelvesOf(office)[kind === 'mall' ? 'Z' : 'O'].known.values()].filter(({ store }) => store.id === id)

/** Goods by id, also if they aren't for sale now. */
export const findAnyGoods = (office: Office, letter: ShopLetter, id: string | undefined) =>
  shelvesOf(office)[letter].known.get(id ?? '')

/** Goods by id, if they are for sale. */
export function findMallGoods(office: Office, letter: ShopLetter, id = '') {
  const { known, hidden } = shelvesOf(office)[letter]
  return hidden.has(id) ? undefined : known.get(id)
}

/** All goods that merchants have changed or added. Only `keepWare` may change them. */
export const waresOf = (office: Office): readonly Readonly<Ware>[] => changes(office).wares

/** Saves a merchant's goods. Without an id they are new. */
export function keepWare(office: Office, { id, ...ware }: Omit<Ware, 'id'> & { id?: string }): Ware {
  const kept = changes(office)
  const known = kept.wares.find((one) => one.letter === ware.letter && one.id === id)
  const renewed = known ? Object.assign(known, ware) : { id: id ?? String(++kept.lastId), ...ware }
  if (!known) kept.wares.push(renewed)
  arranged.delete(kept)
  return renewed
}

/** Opens a shop in the mall, with nothing to sell yet. */
export function openShop(office: Office, known: Parameters<typeof newShop>[0]): Store {
  const kept = changes(office)
  const store = newShop(known)
  kept.opened.push(store)
  arranged.delete(kept)
  return store
}

/** Closes a shop that a member has opened: nobody can buy there any more, and nothing says whose it was. */
export function closeShop(office: Office, id: string) {
  const kept = changes(office)
  const store = kept.opened.find((one) => one.id === id)
  if (!store) return
  const { logo, ground } = findStore(office, id)!
  letGo(office, logo.upload ?? '', ground ?? '')
  for (const ware of kept.wares) if (ware.storeId === id) Object.assign(ware, { stand: stands.off, due: undefined })
  Object.assign(store, newShop({ id, name: '已关闭的店铺' }))
  delete kept.shops[id]
  arranged.delete(kept)
}

export function changeStore(office: Office, { id }: Store, news: ShopChanges) {
  const kept = changes(office)
  kept.shops[id] = { ...kept.shops[id], ...news }
  arranged.delete(kept)
}
