import { pelDogoodsdetailsVux, setting } from '@/core'
import { ImgPathFormat, pelDoisLogogramNameVux, shortName } from '@/kit'
import type { MallOrderRecord } from '../orders/record'

/** Orders by which somebody else than the buyer earns: of the mall, of shops nearby, or from live rooms. */
export type PromotionKind = 'mall' | 'o2o' | 'live'

export interface PromotedOrder extends Pick<
  MallOrderRecord,
  'id' | 'goods_order' | 'status' | 'refunds_status' | 'img' | 'title' | 'create_time' | 'pay_price' | 'expected'
> {
  goods_id: string
  avatar?: string
  /** `privacy_switch` holds the numbers of what the buyer keeps to themselves. */
  user?: { username?: string; privacy_switch?: string | number }
}

/** The server's names differ from those of other lists: here "failure" has been settled. */
export const tabs: [text: string, code: string][] = [
  ['全部', 'all'],
  ['已付款', 'delivery'],
  ['已结算', 'failure'],
  ['已失效', 'cancel'],
  ['退款/售后', 'refund'],
]

/** Complaints that came to nothing. */
const harmless = ['取消退款', '拒绝退款', '退款失败']

const states: Partial<Record<number, string>> = { 2: '已付款', 5: '已结算', 20: '已失效' }

/** How an order stands for who earns by it. For a small shop anything about a refund counts. */
export function stateOf({ status, refunds_status }: PromotedOrder, isShop: boolean): string {
  const isDisputed = refunds_status && (isShop || !harmless.includes(refunds_status))
  return isDisputed ? '维权退款' : (states[status] ?? '')
}

const stranger = '/image/icon/user.png'

/** By which number a buyer hides the orders of a kind. */
const hidingNumbers: Partial<Record<PromotionKind, string>> = { mall: '2', o2o: '3' }

/** The buyer, as far as the operator and they themselves want them to be known. */
export function buyerOf({ user, avatar }: PromotedOrder, kind: PromotionKind, isShop: boolean) {
  const privacy = Number(setting().site_privacy) || 2
  if (!user || privacy === 1) return { name: '匿名', avatar: stranger }

  const { username = '', privacy_switch } = user
  const part = shortName(pelDoisLogogramNameVux(username))
  if (privacy === 2) return { name: part, avatar: stranger }

  const hidden = String(privacy_switch ?? '')
  const picture = ImgPathFormat(avatar) || stranger
  const number = hidingNumbers[kind]
  const isHidden = number !== undefined && hidden.includes(number)
  if (isShop) return { name: isHidden ? part : shortName(username), avatar: picture }
  return { name: isHidden ? '匿名' : shortName(username), avatar: hidden ? stranger : picture }
}

export const openGoods = ({ goods_id }: PromotedOrder, kind: PromotionKind) =>
  pelDogoodsdetailsVux(kind === 'o2o' ? 'o2o' : 'mall', null, goods_id)

/** Stands in for the first orders until they have come. */
export const samples = Array.from({ length: 3 }, () => ({}) as PromotedOrder)

export const noOrders = { nodataTitle: '暂无订单', nodataIcon: '/image/bg/order-none.png' }
