import { brandAddress } from '../core/addresses.ts'
import { numbered } from '../core/numbered.ts'
import { escaped } from '../drawing/svg.ts'
import { percent, yuan } from '../money.ts'

/** Goods that are cheaper with a privilege card. Money is in cents. */
export interface PrivilegeGoods {
  id: string
  name: string
  logo: string
  category: string
  /** A recharge goes to the buyer's account with a service, a coupon comes as a code. */
  isRecharge: boolean
  /** The buyer's choices: a kind of membership and its length, or a sort of coupon. */
  kinds: { name: string; options: Option[] }[]
}

export interface Option {
  id: string
  name: string
  /** The price without a card. */
  official: number
  price: number
}

export interface Section {
  id: string
  name: string
  isRecharge: boolean
  categories: { id: string; name: string }[]
}

export const sections: Section[] = [
  {
    id: '1',
    name: '会员直充',
    isRecharge: true,
    categories: [
      { id: '11', name: '影视会员' },
      { id: '12', name: '音乐听书' },
      { id: '13', name: '阅读学习' },
    ],
  },
  {
    id: '2',
    name: '优惠卡券',
    isRecharge: false,
    categories: [
      { id: '21', name: '咖啡茶饮' },
      { id: '22', name: '美食快餐' },
      { id: '23', name: '出行购物' },
    ],
  },
]

/** The lengths of a membership. `months` is how many monthly prices it costs. */
const terms: [name: string, months: number][] = [
  ['月卡', 1],
  ['季卡', 2.7],
  ['年卡', 9],
]

/** The price with a card, in per cent of the official price. */
const memberShare = { recharge: 70, coupon: 85 }

type Recharge = [name: string, hue: number, kinds: Record<string, number>]

const recharges: Record<string, Recharge[]> = {
  11: [
    ['追剧视频', 130, { 黄金会员: 2500, 白金会员: 4000 }],
    ['鲸鱼影院', 205, { 标准会员: 2000, 家庭会员: 3600 }],
    ['橘子动漫', 28, { 大会员: 1800 }],
    ['乐看体育', 355, { 体育会员: 3000, 全场会员: 5800 }],
  ],
  12: [
    ['云雀音乐', 345, { 豪华会员: 1500, 超级会员: 3000 }],
    ['听山听书', 25, { 听书会员: 1900 }],
    ['耳边电台', 265, { 畅听会员: 1200 }],
  ],
  13: [
    ['松果阅读', 95, { 阅读会员: 1900 }],
    ['小满词典', 190, { 学习会员: 2200, 口语会员: 4500 }],
    ['云匣网盘', 215, { 会员: 1000, 超级会员: 2800 }],
  ],
}

type Coupon = [name: string, hue: number, kind: string, product: string, official: number]

const coupons: Record<string, Coupon[]> = {
  21: [
    ['晨风咖啡', 20, '中杯', '拿铁兑换券', 2900],
    ['晨风咖啡', 20, '大杯', '冷萃兑换券', 3400],
    ['茶里有山', 150, '任意口味', '鲜奶茶兑换券', 2200],
  ],
  22: [
    ['麦田汉堡', 42, '单人', '香辣鸡腿堡套餐券', 3600],
    ['阿福面馆', 5, '全国门店', '20元代金券', 2000],
    ['小窑披萨', 12, '9寸', '经典披萨兑换券', 6900],
  ],
  23: [
    ['飞燕打车', 210, '快车', '30元代金券', 3000],
    ['一程加油', 225, '全国油站', '100元加油券', 10000],
    ['街角便利', 140, '全场通用', '50元代金券', 5000],
  ],
}

const brand = (name: string, hue: number) => brandAddress({ name, hue, since: '2016' })

export const privilegeGoods: PrivilegeGoods[] = [
  ...Object.entries(recharges).flatMap(([category, services]) =>
    services.map(([name, hue, prices], index) => {
      const id = `${category}0${index}`
      const kinds = Object.entries(prices).map(([kind, monthly], row) => ({
        name: kind,
        options: terms.map(([term, months], column) => {
          const official = Math.round(monthly * months)
          const price = percent(official, memberShare.recharge)
          return { id: `${id}${row}${column}`, name: term, official, price }
        }),
      }))
      return { id, name, logo: brand(name, hue), category, isRecharge: true, kinds }
    }),
  ),
  ...Object.entries(coupons).flatMap(([category, offered]) =>
    offered.map(([name, hue, kind, product, official], index) => {
      const id = `${category}0${index}`
      const option = { id, name: product, official, price: percent(official, memberShare.coupon) }
      return {
        id,
        name,
        logo: brand(name, hue),
        category,
        isRecharge: false,
        kinds: [{ name: kind, options: [option] }],
      }
    }),
  ),
]

/** The notes that are shown before a purchase. */
const notes = {
  recharge: ['付款后几分钟内到账。', '请填写该平台的手机号、邮箱或QQ号。', '账号无法充值时，款项原路退回。'],
  coupon: ['付款后在特权卡订单中查看兑换码。', '兑换码自购买之日起90天内有效。', '一个兑换码只能使用一次。'],
}

/** The notes as markup, with its brackets written as entities. */
export const notesOn = ({ isRecharge }: Pick<PrivilegeGoods, 'isRecharge'>) =>
  escaped(numbered(...notes[isRecharge ? 'recharge' : 'coupon']))

export const cheapest = ({ kinds }: PrivilegeGoods) =>
  kinds.flatMap(({ options }) => options).reduce((one, other) => (other.price < one.price ? other : one))

/** The record of goods for lists and for the page that sells them. */
export function goodsRecord(goods: PrivilegeGoods) {
  const { id, name, logo, isRecharge, kinds } = goods
  const { official, price, name: product } = cheapest(goods)
  return {
    id,
    name,
    logo,
    intro: notesOn(goods),
    ...(!isRecharge && { attr: kinds[0].name, product_name: product }),
    price: yuan(official),
    exposed_price: yuan(price),
    exposed_discount: price / official,
    type: isRecharge ? 1 : 2,
    type_num: isRecharge ? 1 : 2,
  }
}
