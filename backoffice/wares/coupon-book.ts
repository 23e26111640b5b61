import { isDue } from '../core/calendar.ts'
import { periods } from '../core/periods.ts'
import { yuan } from '../money.ts'
import { asTimePasses, slice, type Office } from '../office.ts'
import type { Coupon, CouponType } from '../trade/state.ts'
import type { MallGoods, ShopLetter } from './goods.ts'
import { asOpened, findMallGoods, findStore, goodsIn, storesOf } from './shelves.ts'
import type { Store } from './stores.ts'

/** A coupon of a merchant. Users can only take it while `isOn` is true. */
export interface ShopCoupon extends Coupon {
  isOn: boolean
  /** When it was made or changed last. Seconds. */
  time: number
  /** When the operator's review ends, which switches it on. */
  due?: number
}

/** Coupons that merchants have made, and opening coupons that they have changed. */
const shopCoupons = slice('shop-coupons', () => ({ all: [] as ShopCoupon[], lastId: 5_000_000 }))

type Facts = Pick<Coupon, 'letter' | 'type' | 'goodsId' | 'storeId' | 'from' | 'off'>

/** How many of a coupon a member may take, by its type. */
const perMember: Record<CouponType, number> = { 1: 1, 2: 2, 3: 1 }

/** Makes a coupon that can be used until the end of this month. */
function issue(office: Office, { from, off, ...facts }: Facts): Coupon {
  const { month } = periods(office)
  return {
    ...facts,
    id: `${facts.type}${facts.goodsId || facts.storeId}`,
    name: `满${yuan(from)}减${yuan(off)}`,
    from,
    off,
    count: 1000,
    each: perMember[facts.type],
    start: month.from,
    end: month.to - 1,
  }
}

/**
 * The opening coupon of some goods: every third of the dearer goods in the mall has one for a tenth of the price. The amounts
 * are whole yuan.
 */
function openingOffer(goods: MallGoods): Pick<Facts, 'from' | 'off'> | undefined {
  const { letter, id, price } = asOpened(goods) ?? {}
  if (letter !== 'Z' || !price || price < 6000 || Number(id) % 3) return
  const from = Math.floor(price / 1000) * 1000
  return { from, off: from / 10 }
}

/** The coupons with which a shop opened: one for everything that it sells, and those for some of its goods. */
function openingCoupons(office: Office, { kind, id, promotion }: Store, goods: readonly MallGoods[]): Coupon[] {
  const shop = { letter: kind === 'mall' ? 'Z' : 'O', storeId: id } as const
  return [
    ...(promotion.off ? [issue(office, { ...shop, type: 2, goodsId: '', ...promotion })] : []),
    ...goods.flatMap((one) => {
      const offer = openingOffer(one)
      // The coupon is called like its goods, so that users see in the shop for which goods it is valid.
      return offer ? [{ ...issue(office, { ...shop, type: 1, goodsId: one.id, ...offer }), name: one.title }] : []
    }),
  ]
}

/** The operator's coupon for everything in the mall. */
export const generalCoupons = (office: Office, { kind }: Store): Coupon[] =>
  kind === 'mall' ? [issue(office, { letter: 'Z', type: 3, goodsId: '', storeId: '', from: 19900, off: 1500 })] : []

/** The coupons of a shop, without those for other goods than these; the latest first. */
export function couponsOf(office: Office, store: Store, goods: readonly MallGoods[]): ShopCoupon[] {
  const ids = new Set(goods.map(({ id }) => id))
  const own = shopCoupons(office).all.filter(({ storeId }) => storeId === store.id)
  const opening = openingCoupons(office, store, goods).filter(({ id }) => !own.some((one) => one.id === id))
  return [
    ...own.filter(({ goodsId }) => !goodsId || ids.has(goodsId)).sort((one, other) => other.time - one.time),
    ...opening.map((one) => ({ ...one, isOn: true, time: one.start })),
  ]
}

/** Saves a merchant's coupon. Without an id it is a new one. */
export function keepCoupon(office: Office, { id, ...coupon }: Omit<ShopCoupon, 'id'> & { id?: string }) {
  const kept = shopCoupons(office)
  const known = kept.all.find((one) => one.id === id)
  if (known) Object.assign(known, coupon)
  else kept.all.push({ id: id ?? String(++kept.lastId), ...coupon })
}

asTimePasses((office) => {
  const waiting = shopCoupons(office).all.filter(({ due }) => isDue(office, due))
  for (const coupon of waiting) Object.assign(coupon, { isOn: true, due: undefined })
})

/** The coupons that users can take in a shop now, without those for other goods than these. */
export function couponsFor(office: Office, store: Store | undefined, goods?: readonly MallGoods[]): Coupon[] {
  if (!store) return []
  const now = office.seconds()
  const offered = couponsOf(office, store, goods ?? goodsIn(office, store))
    .filter(({ isOn, start, end }) => isOn && start <= now && end >= now)
    .map(({ isOn: _, time: _time, due: _due, ...coupon }) => coupon)
  return [...offered, ...generalCoupons(office, store)]
}

/**
 * The shop's coupon that is shown with it or with some of its goods: the one that takes off most. A coupon for just these
 * goods may need several pieces.
 */
export function bestCoupon(office: Office, store: Store, goods?: MallGoods): Coupon | undefined {
  const isReached = ({ from }: Coupon) => !goods || goods.price >= from
  return couponsFor(office, store, goods ? [goods] : [])
    .filter((coupon) => coupon.storeId && (coupon.goodsId || isReached(coupon)))
    .sort((one, other) => Number(isReached(other)) - Number(isReached(one)) || other.off - one.off)[0]
}

/** A coupon that can be taken now. The id of an opening coupon is its type, followed by the id of its goods or shop. */
export function offeredCoupon(office: Office, letter: ShopLetter, id = ''): Coupon | undefined {
  const { goodsId = id.slice(1), storeId = id.slice(1) } = shopCoupons(office).all.find((one) => one.id === id) ?? {}
  const goods = findMallGoods(office, letter, goodsId)
  const store = findStore(office, storeId) ?? goods?.store ?? storesOf(office, 'mall')[0]
  return couponsFor(office, store, goods && [goods]).find((coupon) => coupon.id === id)
}
