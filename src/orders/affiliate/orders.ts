import { pelDogoodsdetailsVux, platforms, type Value } from '@/core'
import { ImgPathFormat, pelDoisLogogramNameVux, shortName } from '@/kit'

/** An order that a shopping platform reported. */
export interface AffiliateOrderRecord {
  id?: Value
  user?: { username?: string; avatar?: string }
  order_status?: string
  create_time?: Value
  earning_time?: Value
  rightsrefund_create_time?: Value
  rightsrefund_earning_time?: Value
  img?: string
  title?: string
  shop_type?: string
  goods_id?: Value
  pay_price?: Value
  goods_number?: Value
  expected?: Value
  goods_order?: string
}

/** Where the filter of these orders is kept, and the news that it has changed. */
export const ordersFilter = { key: 'userOrderScreening', news: 'orderSreening' } as const

export const tabs = [
  ['全部', 'all'],
  ['已付款', 'payment'],
  ['已结算', 'complete'],
  ['已失效', 'failure'],
  ['退款/售后', 'refund'],
]

/** Other names of Tmall's. */
const tmall = ['天猫国际', '聚划算']

/** The letter of an order's platform, which orders tell by its name. */
export function letterOf({ shop_type = '' }: AffiliateOrderRecord): string {
  if (platforms[shop_type]) return shop_type
  if (tmall.includes(shop_type)) return 'B'
  const named = Object.entries(platforms).find(([, platform]) => platform?.name === shop_type)
  return named?.[0] ?? 'C'
}

/** The details of the goods find out by themselves what can be earned now. */
export function openGoods(order: AffiliateOrderRecord) {
  const letter = letterOf(order)
  const goods = { ...order, shop_type: letter, commission: '' }
  pelDogoodsdetailsVux(platforms[letter]!.type, goods, order.goods_id)
}

const isRefunded = ({ order_status = '' }: AffiliateOrderRecord) => ['已退款', '维权退款'].includes(order_status)

/** When the order was placed or, if it was given back, when that began. */
export const startOf = (order: AffiliateOrderRecord) =>
  isRefunded(order) ? order.rightsrefund_create_time : order.create_time

export function endOf({ order_status, earning_time, rightsrefund_earning_time }: AffiliateOrderRecord) {
  if (order_status === '维权退款') return rightsrefund_earning_time
  return order_status === '已完成' ? earning_time : undefined
}

const stranger = '/image/icon/user.png'

/** Who bought. Of a team's buyers the operator decides how much is shown: 1 nothing, 2 a part of the name. */
export function buyerOf({ user }: AffiliateOrderRecord, privacy?: number): { name: string; avatar: string } {
  const { username = '', avatar } = user ?? {}
  if (!username || privacy === 1) return { name: '匿名', avatar: stranger }
  const name = privacy === 2 ? pelDoisLogogramNameVux(username) : username
  return {
    name: shortName(name),
    avatar: privacy === 2 ? stranger : ImgPathFormat(avatar) || stranger,
  }
}
