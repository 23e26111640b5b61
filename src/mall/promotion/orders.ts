import { pelDogoodsdetailsVux, setting } from '@/core'
import { ImgPathFormat, pelDoisLogogramNameVux, shortName } from '@/kit'
import type { MallOrderRecord } from '../orders/record'

/** Where a promoted order was placed: in the mall, at a local shop or in a live room. */
export type PromotionKind = 'mall' | 'o2o' | 'live'

/** An order of one user for which another user gets a commission. */
export interface PromotedOrder extends Pick<
  MallOrderRecord,
  'id' | 'goods_order' | 'status' | 'refunds_status' | 'img' | 'title' | 'create_time' | 'pay_price' | 'expected'
> {
  goods_id: string
  avatar?: string
  /** `privacy_switch` has the numbers of what the buyer hides from others. */
  user?: { username?: string; privacy_switch?: string | number }
}

/** The names and codes of the tabs. The codes differ from those of other lists: here "failure" means settled. */
export const tabs: [text: string, code: string][] = [
  ['全部', 'all'],
  ['已付款', 'delivery'],
  ['已结算', 'failure'],
  ['已失效', 'cancel'],
  ['退款/售后', 'refund'],
]

/** The states of cases that were refused or withdrawn. */
const withoutEffect = ['取消退款', '拒绝退款', '退款失败']

const states: Partial<Record<number, string>> = { 2: '已付款', 5: '已结算', 20: '已失效' }

/**
 * The state of an order, as a text for the user who earns by it. In a small shop every case counts as a refund, also
 * refused ones.
 */
export function stateOf({ status, refunds_status }: PromotedOrder, isShop: boolean): string {
  const isDisputed = refunds_status && (isShop || !withoutEffect.includes(refunds_status))
  return isDisputed ? '维权退款' : (states[status] ?? '')
}

const defaultAvatar = '/image/icon/user.png'

/** The numbers in `privacy_switch` that hide orders of a kind. */
const hidingNumbers: Partial<Record<PromotionKind, string>> = { mall: '2', o2o: '3' }

/** The buyer's name and picture, as far as the operator's setting and the buyer's own allow. */
export function buyerOf({ user, avatar }: PromotedOrder, kind: PromotionKind, isShop: boolean) {
  const privacy = Number(setting().site_privacy) || 2
  if (!user || privacy === 1) return { name: '匿名', avatar: defaultAvatar }

  const { username = '', privacy_switch } = user
  const partOfName = shortName(pelDoisLogogramNameVux(username))
  if (privacy === 2) return { name: partOfName, avatar: defaultAvatar }

  const hidden = String(privacy_switch ?? '')
  const picture = ImgPathFormat(avatar) || defaultAvatar
  const number = hidingNumbers[kind]
  const isHidden = number !== undefined && hidden.includes(number)
  if (isShop) return { name: isHidden ? partOfName : shortName(username), avatar: picture }
  return { name: isHidden ? '匿名' : shortName(username), avatar: hidden ? defaultAvatar : picture }
}

export const openGoods = ({ goods_id }: PromotedOrder, kind: PromotionKind) =>
  pelDogoodsdetailsVux(kind === 'o2o' ? 'o2o' : 'mall', null, goods_id)

/** Empty orders, which are shown as a skeleton until the first ones are loaded. */
export const samples = Array.from({ length: 3 }, () => ({}) as PromotedOrder)

export const noOrders = { nodataTitle: '暂无订单', nodataIcon: '/image/bg/order-none.png' }
