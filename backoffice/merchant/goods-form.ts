import { isUpload } from '../core/uploads.ts'
import type { UserCall } from '../endpoints.ts'
import { recordIn } from '../fields.ts'
import type { Picture } from '../goods/catalogue.ts'
import { wayTo } from '../goods/branches.ts'
import { pictureAddress } from '../goods/records.ts'
import type { MallGoods } from '../wares/goods.ts'
import { isOn, treeFor, type Form, type Ware } from '../wares/wares.ts'
import { cents, percent, price } from '../money.ts'
import { own } from '../own.ts'
import type { OwnShop } from './own-shop.ts'

const text = /^[^]{0,500}$/
const money = /^\d{1,7}(\.\d{1,2})?$/
const count = /^\d{1,10}$/
const flag = /^(0|1|true|false)$/

/** The fields that merchants can fill in, besides the pictures. All others are ignored. */
const fields: Record<string, RegExp> = {
  title: text,
  info: text,
  cid: count,
  price: money,
  supply_price: money,
  commission: money,
  discount_price: money,
  balance: flag,
  balance_astrict: count,
  balance_bai: money,
  integral: flag,
  integral_astrict: count,
  integral_bai: money,
  postage: money,
  is_postage: flag,
  postage_id: count,
  quota: count,
  stop_time: count,
  end_time: count,
  is_live_broadcast: flag,
  promotion: money,
  is_quick_refund: flag,
  is_hot: flag,
  is_offer: flag,
  is_boutique: flag,
  is_new: flag,
  apply_time: count,
  extended_receiving_time: count,
  latest_delivery_time: count,
}

const separator = '##'

/** The addresses of pictures as one text, as the app's form has them. `picturesIn` reads such a text. */
export const picturesText = (call: UserCall, pictures: Picture[]) =>
  pictures.map((picture) => pictureAddress(call, picture)).join(separator)

function picturesIn(call: UserCall, text = '', known: Picture[]): Picture[] {
  const addresses = text.split(separator).map((address) => address.replace(call.siteUrl, ''))
  return addresses.flatMap((address) => {
    const former = known.find((picture) => pictureAddress(call, picture) === call.siteUrl + address)
    return former ?? (isUpload(address) ? { icon: 'wrapped-gift', hue: 30, upload: address } : [])
  })
}

/** How much higher the price may be than supply price and commission together, in cents. */
const mostAbove = 100
const mostPictures = 6

/** The first mistake in a form; `undefined` if there is none. */
function mistake(form: Form, { letter, rules }: OwnShop): string | undefined {
  const amount = (name: string) => cents(form[name]) ?? 0
  const rate = Number(form.commission)
  const discountPrice = amount('discount_price')
  const above = discountPrice - amount('supply_price') - percent(amount('supply_price'), rate)
  if (!form.title?.trim()) return '请填写商品标题'
  if (!wayTo(treeFor(letter), Number(form.cid)).length) return '请选择商品分类'
  if (!discountPrice || above < 0 || above > mostAbove) return '折扣价格修改有误'
  if (amount('price') < discountPrice) return '商品原价不得小于折扣价格'
  if (rules.fixed_commission && rate < rules.goods_lv) return `佣金率不得小于${rules.goods_lv}%`
  if (isOn(form.is_live_broadcast) && amount('promotion') > amount('supply_price')) return '推广金额不得超过供货价'
  if (amount('balance_bai') + amount('integral_bai') > discountPrice) return '余额和积分抵扣的总钱不得超过折扣价格'
}

/** The amount that buyers may pay from a purse. `share` is the operator's limit, in per cent of the price. */
const capped = (form: Form, name: string, share: number) =>
  price(Math.min(cents(form[name]) ?? 0, percent(cents(form.discount_price) ?? 0, share)))

/** Reads the form that a merchant has sent. If there is a mistake in it, returns a text about that. */
export function filledIn(
  call: UserCall,
  shop: OwnShop,
  goods?: MallGoods,
): Pick<Ware, 'filledIn' | 'pictures'> | string {
  const sent = recordIn(call.fields, 'list')
  const isFilledIn = ([name, value]: string[]) => own(fields, name) && (value || fields[name] === text)
  const form = Object.fromEntries(Object.entries(sent).filter(isFilledIn))
  if (Object.entries(form).some(([name, value]) => !fields[name].test(value))) return '输入内容不符合要求'

  const { rules } = shop
  if (rules.fixed_commission === 1) form.commission = rules.goods_lv.toFixed(2)
  const problem = mistake(form, shop)
  if (problem) return problem

  const [main] = picturesIn(call, sent.img, goods?.pictures ?? [])
  if (!main) return '请上传商品主图'
  const others = picturesIn(call, sent.image, goods?.pictures ?? [])
  const caps = {
    balance_bai: capped(form, 'balance_bai', rules.bai),
    integral_bai: capped(form, 'integral_bai', rules.jifen),
  }
  return { filledIn: { ...form, ...caps }, pictures: [main, ...others].slice(0, mostPictures) }
}
