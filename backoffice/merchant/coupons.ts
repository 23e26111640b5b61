import { endpoints, ok, refuse, type UserCall } from '../endpoints.ts'
import { recordIn } from '../fields.ts'
import { day } from '../core/calendar.ts'
import { pageWithin } from '../core/paging.ts'
import { chosenDays, isWithin } from '../core/periods.ts'
import { pictureAddress } from '../goods/records.ts'
import { couponsOf, generalCoupons, keepCoupon, type ShopCoupon } from '../wares/coupon-book.ts'
import { couponRecord } from '../mall/coupons.ts'
import { couponsLeft } from '../trade/holdings.ts'
import { allGoodsIn, findAnyGoods } from '../wares/shelves.ts'
import { cents, percent, yuan } from '../money.ts'
import { own } from '../own.ts'
import { forShop, type OwnShop } from './own-shop.ts'
import { isBetween } from './ranges.ts'

const ownCoupons = ({ office }: UserCall, { store }: OwnShop) => couponsOf(office, store, allGoodsIn(office, store))

function row(call: UserCall, { store }: OwnShop, coupon: ShopCoupon) {
  const goods = coupon.goodsId && findAnyGoods(call.office, coupon.letter, coupon.goodsId)
  return {
    ...couponRecord(coupon),
    status: coupon.isOn ? 1 : 0,
    create_time: coupon.time,
    img: goods ? pictureAddress(call, goods.pictures[0]) : '',
    logo: pictureAddress(call, store.logo),
  }
}

/** From the beginning of the last day, which the app sends, to its end, when the coupon expires. In seconds. */
const wholeDay = day - 1

/** Filters of the list, by the app's numbers: 1 for expired coupons, 2 for coupons of which none is left. */
const filters: Record<string, (call: UserCall, coupon: ShopCoupon) => boolean> = {
  1: ({ office }, { end }) => end <= office.seconds(),
  2: ({ office }, coupon) => couponsLeft(office, coupon) <= 0,
}

const isWanted =
  (call: UserCall) =>
  (coupon: ShopCoupon): boolean => {
    const { type, status, sort, stock, price, customTime } = call.fields
    return (
      coupon.type === Number(type) &&
      coupon.isOn === (status !== '0') &&
      (own(filters, sort)?.(call, coupon) ?? true) &&
      isBetween(stock, coupon.count) &&
      isBetween(price, yuan(coupon.off)) &&
      isWithin(coupon.start, chosenDays(customTime))
    )
  }

const wholeNumber = (text = '') => (/^[1-9]\d{0,6}$/.test(text) ? Number(text) : undefined)

/** Reads the form that a merchant has sent. If there is a mistake in it, returns a text about that. */
function filledIn(
  call: UserCall,
  { store, letter, rules }: OwnShop,
): Omit<ShopCoupon, 'id' | 'isOn' | 'time'> | string {
  const { name = '', type, goods_id: goodsId = '', number, user_number, ...sent } = recordIn(call.fields, 'list')
  const [from, off] = [cents(sent.least_price) ?? 0, cents(sent.offset_price) ?? 0]
  const [count, each] = [wholeNumber(number), wholeNumber(user_number)]
  const [start, last] = [Number(sent.start_time) || 0, Number(sent.end_time) || 0]
  const end = last + wholeDay
  const isForGoods = type === '1'

  if (!name.trim()) return '请填写优惠券名称'
  if (!isForGoods && type !== '2') return '请选择优惠券类型'
  if (isForGoods && !allGoodsIn(call.office, store).some(({ id }) => id === goodsId)) return '店铺中没有该商品'
  if (!count || !each) return '请填写优惠券数量'
  if (each > count) return '每个会员可领取数量不能超过总数量'
  if (!off || off >= from) return '抵消金额必须小于购买金额'
  if (off > percent(from, rules.coupon_fee)) return `优惠券最大抵消比例为${rules.coupon_fee}%`
  if (!last || !(end > start)) return '结束时间必须晚于开始时间'
  const about = { letter, type: isForGoods ? 1 : 2, goodsId: isForGoods ? goodsId : '', storeId: store.id } as const
  return { ...about, name: name.trim().slice(0, 30), from, off, count, each, start, end }
}

/** How long a review takes, in seconds. */
const reviewTime = 120

const forbidden = '权限不足'
const gone = '优惠券不存在'

function save(call: UserCall, shop: OwnShop, named?: ShopCoupon) {
  const { coupon_manage_power: power } = shop.rules
  if (!power) return refuse(forbidden)
  const coupon = filledIn(call, shop)
  if (typeof coupon === 'string') return refuse(coupon)
  // If the server's reply got lost, the app sends the same coupon again.
  const names = Object.keys(coupon) as (keyof typeof coupon)[]
  const isTwin = (one: ShopCoupon) => names.every((name) => one[name] === coupon[name])
  const known = named ?? ownCoupons(call, shop).find(isTwin)
  const time = call.office.seconds()
  const stand = power === 2 ? { isOn: known?.isOn ?? true } : { isOn: false, due: time + reviewTime }
  keepCoupon(call.office, { id: known?.id, ...coupon, ...stand, time })
  return ok('', power === 2 ? '保存成功' : '提交成功，请等待站长审核')
}

function toggle({ office, fields }: UserCall, { rules }: OwnShop, coupon: ShopCoupon) {
  if (rules.coupon_manage_power !== 2) return refuse(forbidden)
  keepCoupon(office, { ...coupon, isOn: fields.status === '1' })
  return ok('', '操作成功')
}

export const merchantCoupons = endpoints({
  /** The shop's coupons and those of the operator, which merchants can't change. */
  'mall_merchant_goods/couponList': forShop((call, shop) => {
    const general = generalCoupons(call.office, shop.store).map((one) => ({ ...one, isOn: true, time: one.start }))
    const wanted = [...ownCoupons(call, shop), ...general].filter(isWanted(call))
    return pageWithin(wanted, call.fields, 20, (coupon) => row(call, shop, coupon))
  }),

  /** By `type`: 2 switches a coupon on or off, 3 reads it, 4 changes it, 5 makes a new one. */
  'mall_merchant_goods/couponEdit': forShop((call, shop) => {
    const { id, type } = call.fields
    if (type === '5') return save(call, shop)
    const coupon = ownCoupons(call, shop).find((one) => one.id === id)
    if (!coupon) return refuse(gone)
    if (type === '2') return toggle(call, shop, coupon)
    if (type === '4') return save(call, shop, coupon)
    return ok({ ...row(call, shop, coupon), end_time: coupon.end - wholeDay })
  }),
})
