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

/** What merchants fill in besides the pictures. Anything else that comes along is not theirs to say. */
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

/** Addresses as the form has them, and back to what the office keeps: pictures that were there, or uploaded ones. */
export const picturesText = (call: UserCall, pictures: Picture[]) =>
  pictures.map((picture) => pictureAddress(call, picture)).join(separator)

function picturesIn(call: UserCall, text = '', known: Picture[]): Picture[] {
  const addresses = text.split(separator).map((address) => address.replace(call.siteUrl, ''))
  return addresses.flatMap((address) => {
    const former = known.find((picture) => pictureAddress(call, picture) === call.siteUrl + address)
    return former ?? (isUpload(address) ? { icon: 'wrapped-gift', hue: 30, upload: address } : [])
  })
}

/** A merchant may ask for so much more than supply price and commission come to. */
const mostAbove = 100
const mostPictures = 6

/** Why goods can't be sold on these terms; nothing when they can. */
function objection(form: Form, { letter, rules }: OwnShop): string | undefined {
  const amount = (name: string) => cents(form[name]) ?? 0
  const rate = Number(form.commission)
  const wanted = amount('discount_price')
  const above = wanted - amount('supply_price') - percent(amount('supply_price'), rate)
  if (!form.title?.trim()) return '请填写商品标题'
  if (!wayTo(treeFor(letter), Number(form.cid)).length) return '请选择商品分类'
  if (!wanted || above < 0 || above > mostAbove) return '折扣价格修改有误'
  if (amount('price') < wanted) return '商品原价不得小于折扣价格'
  if (rules.fixed_commission && rate < rules.goods_lv) return `佣金率不得小于${rules.goods_lv}%`
  if (isOn(form.is_live_broadcast) && amount('promotion') > amount('supply_price')) return '推广金额不得超过供货价'
  if (amount('balance_bai') + amount('integral_bai') > wanted) return '余额和积分抵扣的总钱不得超过折扣价格'
}

/** Nobody takes more off than the operator lets a shop allow, whatever the form says. */
const capped = (form: Form, name: string, share: number) =>
  price(Math.min(cents(form[name]) ?? 0, percent(cents(form.discount_price) ?? 0, share)))

/** What a merchant has filled in, or what is wrong with it. */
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
  const problem = objection(form, shop)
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
