import { endpoints, type Call } from '../endpoints.ts'
import { finalPrice, goodsOn, isBargain, type Goods } from './catalogue.ts'
import { goodsPage, sorted } from './selections.ts'
import { isIn } from './search.ts'
import { categories } from './tables/index.ts'
import { own } from '../own.ts'

type Part = Pick<(typeof categories)[number], 'id' | 'name'>

interface Material {
  goods: (all: readonly Goods[]) => readonly Goods[]
  /** The tabs after the first one, which has all goods. */
  parts: readonly Part[]
}

const withCoupon = (all: readonly Goods[]) => all.filter(({ coupon }) => coupon)

const childhood = categories.find(({ name }) => name === '母婴')!

/** The lists with coupons that Taobao offers. */
const taobao: Record<string, Material> = {
  couponLive: { goods: withCoupon, parts: categories },
  largeCoupon: { goods: (all) => sorted(withCoupon(all), ({ coupon }) => coupon), parts: categories },
  highCommission: { goods: (all) => sorted(all, ({ rate }) => rate), parts: categories },
  brandCoupon: { goods: (all) => withCoupon(all).filter(({ letter }) => letter === 'B'), parts: categories },
  maternalChild: { goods: (all) => all.filter(({ category }) => category === childhood), parts: childhood.children },
  hotlist: { goods: (all) => sorted(all, ({ volume }) => volume), parts: categories },
}

/** The app asks for a part of a list by one number. It is made of the list's position and the part's id. */
export const materialId = (type: string, part: number) => (Object.keys(taobao).indexOf(type) + 1) * 10_000 + part

export function materialTabs(type = '') {
  const parts = own(taobao, type)?.parts ?? []
  return parts.length
    ? [{ id: 0, name: '精选' }, ...parts].map(({ id, name }) => ({ material_id: materialId(type, id), name }))
    : []
}

export function material(call: Call) {
  const number = Number(call.fields.material_id)
  const list = Object.values(taobao)[Math.floor(number / 10_000) - 1]
  const part = number % 10_000
  const goods = list?.goods(goodsOn('tb')) ?? []
  return goodsPage(call, part ? goods.filter((one) => isIn(one, part)) : goods)
}

const inCategories =
  (...ids: number[]) =>
  (all: readonly Goods[]) =>
    all.filter((goods) => ids.some((id) => isIn(goods, id)))

/** The lists of JD, by the numbers that the app knows. */
const jd: Record<string, Material['goods']> = {
  1: (all) => sorted(withCoupon(all), ({ coupon }) => coupon),
  2: (all) => all,
  10: (all) => all.filter((goods) => finalPrice(goods) <= 990),
  22: (all) => sorted(all, ({ volume }) => volume),
  24: inCategories(11, 12),
  25: inCategories(9),
  26: inCategories(8),
  27: inCategories(10),
  28: inCategories(7, 1, 2, 4),
  // For health: goods for care and exercise, because there are no medicines.
  29: inCategories(703, 1302),
  30: inCategories(14),
  31: (all) => sorted(all, ({ heat, rate }) => heat * rate),
  32: (all) => all.filter((goods) => finalPrice(goods) >= 10_000),
  33: (all) => all.filter(isBargain),
  34: (all) => all.filter((goods) => finalPrice(goods) < 5000),
}

export const jdMaterials = endpoints({
  'jing_dong_special/index'(call) {
    const { specialtype, material_id } = call.fields
    const list = own(jd, specialtype === 'seckillGoods' ? '33' : material_id)
    return goodsPage(call, list?.(goodsOn('jd')) ?? [])
  },
})
