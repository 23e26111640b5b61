import type { User } from '../accounts/users.ts'
import { periods } from '../core/periods.ts'
import { endpoints, forUser, ok, refuse, type Call } from '../endpoints.ts'
import { yuan } from '../money.ts'
import type { Office } from '../office.ts'
import { nextId, trade, type Coupon, type Holding } from '../trade/state.ts'
import { findMallGoods, findStore } from './shelves.ts'
import { type MallGoods, type ShopLetter } from './goods.ts'
import { mallShops, type Store } from './stores.ts'

const letterOf = (shopType: string | undefined): ShopLetter => (shopType === 'o2o' ? 'O' : 'Z')

type Facts = Pick<Coupon, 'letter' | 'type' | 'goodsId' | 'storeId' | 'from' | 'off'>

/** How many one member may take, by what they are good for. */
const perMember = { 1: 1, 2: 2, 3: 1 }

/** Coupons are good for the month in which they are offered. */
function issue(office: Office, { from, off, ...facts }: Facts): Coupon {
  const { month, nextMonth } = periods(office)
  return {
    ...facts,
    id: `${facts.type}${facts.goodsId || facts.storeId}`,
    name: `满${yuan(from)}减${yuan(off)}`,
    from,
    off,
    count: 1000,
    each: perMember[facts.type],
    start: month,
    end: nextMonth - 1,
  }
}

const storeCoupon = (office: Office, { kind, id, promotion }: Store) =>
  promotion.off ? [issue(office, { letter: letterOf(kind), type: 2, goodsId: '', storeId: id, ...promotion })] : []

/** A tenth off for goods that cost a little more, on whole yuan. */
const goodsCoupon = (office: Office, { letter, id, store, price }: MallGoods) =>
  letter === 'Z' && price >= 6000 && Number(id) % 3 === 0
    ? [
        issue(office, {
          ...{ letter, type: 1, goodsId: id, storeId: store.id },
          ...{ from: Math.floor(price / 1000) * 1000, off: Math.floor(price / 1000) * 100 },
        }),
      ]
    : []

/** The operator's own, for everything in its mall. */
const mallCoupon = (office: Office) =>
  issue(office, { letter: 'Z', type: 3, goodsId: '', storeId: '', from: 19900, off: 1500 })

/** The coupons that buyers of these goods, or guests of this store, can take. */
export const couponsFor = (office: Office, store: Store | undefined, goods?: MallGoods): Coupon[] => [
  ...(goods ? goodsCoupon(office, goods) : []),
  ...(store ? storeCoupon(office, store) : []),
  ...(store?.kind === 'mall' ? [mallCoupon(office)] : []),
]

/** A coupon by its id, which begins with its type and ends in what it is good for. */
function findCoupon(office: Office, letter: ShopLetter, id = ''): Coupon | undefined {
  const goods = findMallGoods(office, letter, id.slice(1))
  const store = goods?.store ?? findStore(office, id.slice(1)) ?? mallShops[0]
  return couponsFor(office, store, goods).find((coupon) => coupon.id === id)
}

export const holdingsOf = (office: Office, { uid }: User) =>
  trade(office).holdings.filter((holding) => holding.uid === uid)

const taken = (office: Office, user: User, coupon: Coupon) =>
  holdingsOf(office, user).filter((holding) => holding.coupon.id === coupon.id && holding.coupon.end === coupon.end)
    .length

/** Gives a user a coupon. Returns how many more they may take; nothing when they have had all theirs. */
export function takeCoupon(office: Office, user: User, coupon: Coupon): number | undefined {
  const { holdings } = trade(office)
  const left = coupon.each - taken(office, user, coupon)
  if (left <= 0) return
  holdings.push({ id: nextId(holdings), uid: user.uid, coupon, time: office.seconds() })
  return left - 1
}

/** Whether a coupon can be spent on these goods now. */
export const isGoodFor = (office: Office, { order, coupon }: Holding, { letter, id, store }: MallGoods) =>
  order === undefined &&
  coupon.letter === letter &&
  coupon.end >= office.seconds() &&
  (!coupon.goodsId || coupon.goodsId === id) &&
  (!coupon.storeId || coupon.storeId === store.id)

export const couponRecord = (coupon: Coupon) => ({
  id: coupon.id,
  name: coupon.name,
  type: coupon.type,
  goods_id: coupon.goodsId,
  store_id: coupon.storeId,
  offset_price: yuan(coupon.off),
  least_price: yuan(coupon.from),
  start_time: coupon.start,
  end_time: coupon.end,
  number: coupon.count,
  user_number: coupon.each,
})

function offered({ office, fields }: Call): Coupon[] {
  const letter = letterOf(fields.shoptype)
  const goods = findMallGoods(office, letter, fields.goods_id)
  return couponsFor(office, findStore(office, fields.store_id) ?? goods?.store, goods)
}

/** What a buyer can spend on a line of a settlement, but for the coupons that are on it already. */
const spendable = (letter: ShopLetter) =>
  forUser(({ office, user, fields: { goodId, holdids = '' } }) => {
    const goods = findMallGoods(office, letter, goodId)
    if (!goods) return refuse('商品已下架')
    const others = new Set(holdids.split(','))
    return ok(
      holdingsOf(office, user)
        .filter((holding) => !others.has(String(holding.id)) && isGoodFor(office, holding, goods))
        .map(({ id, coupon }) => ({ ...couponRecord(coupon), hold_id: id })),
    )
  })

export const coupons = endpoints({
  'mall_goods_details/couponList': (call) =>
    ok(
      offered(call).map((coupon) => ({
        ...couponRecord(coupon),
        draw: call.user && taken(call.office, call.user, coupon) >= coupon.each ? 1 : 0,
      })),
    ),

  'mall_goods_details/couponReceive': forUser(({ office, user, fields }) => {
    const coupon = findCoupon(office, letterOf(fields.shoptype), fields.coupon_id)
    if (!coupon) return refuse('优惠券已领完')
    const left = takeCoupon(office, user, coupon)
    return left === undefined ? refuse(`优惠券限领${coupon.each}张`) : ok({ suc: left }, '领取成功')
  }),

  'mall_order_settlement/discounts': spendable('Z'),
  'o2o_order_settlement/discounts': spendable('O'),
})
