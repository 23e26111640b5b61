import type { Value } from '@/core'

/** Goods in the merchant's list. */
export interface MerchantGoodsItem {
  id?: Value
  title: string
  img?: string
  price?: Value
  discount_price?: Value
  /** The amount of a coupon. 0 without one. */
  coupon?: Value
  commission?: Value
  stock?: Value
  volume?: Value
  /** 0: off the shelf. 1: on sale. 2: in review. 3: refused. */
  status: Value
  /** 0: the merchant hasn't submitted the goods for review since the last change. */
  is_submit_audit: Value
  review_reason?: string
  is_live_broadcast?: Value
}

type Action = 'submit' | 'edit' | 'takeOff' | 'putOn' | 'reason'

interface GoodsState {
  /** The text on the card. */
  text: string
  tone?: 'good' | 'bad' | 'waits'
  actions: Action[]
}

const states: Record<string, GoodsState> = {
  0: { text: '已下架', actions: ['putOn', 'edit'] },
  1: { text: '在售', tone: 'good', actions: ['takeOff', 'edit'] },
  2: { text: '审核中', tone: 'waits', actions: [] },
  3: { text: '未通过', tone: 'bad', actions: ['reason', 'edit'] },
}

/**
 * The state of goods, and what the merchant can do with them. `maySell`: the operator allows the merchant to put goods
 * on sale.
 */
export function stateOf({ status, is_submit_audit: isSubmitted }: MerchantGoodsItem, maySell: boolean): GoodsState {
  if (!Number(isSubmitted)) return { text: '待提交', tone: 'waits', actions: ['submit', 'edit'] }
  const state = states[Number(status)] ?? states[0]
  return maySell ? state : { ...state, actions: state.actions.filter((action) => action !== 'putOn') }
}

const blank = '\u3000'

export const sampleGoods: MerchantGoodsItem = { title: blank, status: 1, is_submit_audit: 1 }
