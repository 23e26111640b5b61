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

/** The filter of these orders: its key in the storage, and the event that is sent when it changes. */
export const ordersFilter = { key: 'userOrderScreening', news: 'orderSreening' } as const

export const tabs = [
  ['全部', 'all'],
  ['已付款', 'payment'],
  ['已结算', 'complete'],
  ['已失效', 'failure'],
  ['退款/售后', 'refund'],
]

/** Names in orders that mean Tmall, too. */
const tmall = ['天猫国际', '聚划算']

/** The letter of an order's platform. Orders have its name, or the letter itself. */
export function letterOf({ shop_type = '' }: AffiliateOrderRecord): string {
  if (platforms[shop_type]) return shop_type
  if (tmall.includes(shop_type)) return 'B'
  const named = Object.entries(platforms).find(([, platform]) => platform?.name === shop_type)
  return named?.[0] ?? 'C'
}

/** Opens the goods of an order. The details page loads the current commission, so it gets none here. */
export function openGoods(order: AffiliateOrderRecord) {
  const letter = letterOf(order)
  const goods = { ...order, shop_type: letter, commission: '' }
  pelDogoodsdetailsVux(platforms[letter]!.type, goods, order.goods_id)
}

const isRefunded = ({ order_status = '' }: AffiliateOrderRecord) => ['已退款', '维权退款'].includes(order_status)

/** The time at which the order was placed or, if it was refunded, at which the refund began. */
export const startOf = (order: AffiliateOrderRecord) =>
  isRefunded(order) ? order.rightsrefund_create_time : order.create_time

export function endOf({ order_status, earning_time, rightsrefund_earning_time }: AffiliateOrderRecord) {
  if (order_status === '维权退款') return rightsrefund_earning_time
  return order_status === '已完成' ? earning_time : undefined
}

const defaultAvatar = '/image/icon/user.png'

/** The buyer's name and picture. `privacy` 1 hides both; 2 hides the picture and abbreviates the name. */
export function buyerOf({ user }: AffiliateOrderRecord, privacy?: number): { name: string; avatar: string } {
  const { username = '', avatar } = user ?? {}
  if (!username || privacy === 1) return { name: '匿名', avatar: defaultAvatar }
  const name = privacy === 2 ? pelDoisLogogramNameVux(username) : username
  return {
    name: shortName(name),
    avatar: privacy === 2 ? defaultAvatar : ImgPathFormat(avatar) || defaultAvatar,
  }
}
