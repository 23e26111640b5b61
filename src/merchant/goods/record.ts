import type { Value } from '@/core'

/** Goods in the merchant's own list. */
export interface MerchantGoodsItem {
  id?: Value
  title: string
  img?: string
  price?: Value
  discount_price?: Value
  /** What a coupon takes off; 0 without one. */
  coupon?: Value
  commission?: Value
  stock?: Value
  volume?: Value
  /** 0 off the shelf, 1 on it, 2 in review, 3 refused. */
  status: Value
  /** 0: the merchant hasn't handed it in since the last change. */
  is_submit_audit: Value
  review_reason?: string
  is_live_broadcast?: Value
}

type Act = 'submit' | 'edit' | 'takeOff' | 'putOn' | 'reason'

interface Stand {
  /** How it reads on the card. */
  text: string
  tone?: 'good' | 'bad' | 'waits'
  acts: Act[]
}

const stands: Record<string, Stand> = {
  0: { text: '已下架', acts: ['putOn', 'edit'] },
  1: { text: '在售', tone: 'good', acts: ['takeOff', 'edit'] },
  2: { text: '审核中', tone: 'waits', acts: [] },
  3: { text: '未通过', tone: 'bad', acts: ['reason', 'edit'] },
}

/** Where goods stand, and what their merchant can do about it. */
export function standOf({ status, is_submit_audit: isSubmitted }: MerchantGoodsItem, maySell: boolean): Stand {
  if (!Number(isSubmitted)) return { text: '待提交', tone: 'waits', acts: ['submit', 'edit'] }
  const stand = stands[Number(status)] ?? stands[0]
  return maySell ? stand : { ...stand, acts: stand.acts.filter((act) => act !== 'putOn') }
}

const blank = '\u3000'

export const sampleGoods: MerchantGoodsItem = { title: blank, status: 1, is_submit_audit: 1 }
