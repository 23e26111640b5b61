import { fromCents, toCents, type GoodsRecord, type Value } from '@/core'
import { priceFormat } from '@/kit'
import type { MallOrderRecord } from '../orders/record'
import type { StoreContacts } from '../stores/record'

/** What the buyer asks for. 0: a refund. 1: a refund for goods that they return. 2: an exchange. */
export type CaseKind = 0 | 1 | 2

/** An after-sale case, as its buyer sees it. */
export interface AfterSaleCase {
  id: Value
  order_id: Value
  /** The state of a refund, as a text. */
  refund_status: string
  /** The state of a return, as a text. */
  refunds_status: string
  /** The state of an exchange, as a text. */
  exchange_status: string
  reasons_refund: string
  /** The refund of the money that was paid, in yuan. */
  refund_balance: Value
  /** The refund to the balance, in yuan. */
  refund_amount: Value
  /** The refund for points, in yuan. */
  refund_points: Value
  refund_num: Value
  /** For an exchange the variant that the buyer wants, otherwise the one that was ordered. */
  goods_attr: string
  goods: GoodsRecord & StoreContacts & { attr?: string }
  /** The courier with whom the buyer returns the goods. */
  logistics_company?: string
  /** The number of that parcel. */
  waybill?: string
  /** The buyer's note about that parcel. */
  reason?: string
  /** The status of the order. */
  status?: Value
  /**
   * The present `CaseKind`. It can differ from the first request, because a shop may ask for the goods before it pays.
   */
  main_type: Value
  /** The latest news of the parcel with the replacement. */
  logistics?: { status: string; time: string }
  /** Who receives the returned goods. Known after the shop has agreed. */
  return_linkman?: string
  return_mobile?: string
  return_address?: string
  create_time: Value
  goods_order: string
  /** 1: customer service is looking into it. */
  is_intervention: Value
  /** How often the buyer has called customer service. */
  intervention_num: Value
}

/** The word for each kind of case, and the title of its form. */
export const kindTexts: Record<CaseKind, { word: string; title: string }> = {
  0: { word: '退款', title: '退款售后' },
  1: { word: '退货', title: '退货退款售后' },
  2: { word: '换货', title: '申请换货' },
}

export const stateOf = (kind: CaseKind, claim: AfterSaleCase) =>
  [claim.refund_status, claim.refunds_status, claim.exchange_status][kind]

const refused = '可在协商历史中查看商家的理由'

/** For each state, what happens next and who has to act. */
const outlooks: Partial<Record<string, string>> = {
  申请退款中: '等待商家处理，同意后款项原路退回',
  '同意退款,待退款': '商家已同意，款项将原路退回',
  拒绝退款: refused,
  退款成功: '款项已原路退回',
  申请退货退款中: '等待商家处理，同意后请寄回商品',
  '同意退货,等待买家发货': '请寄回商品并填写发货信息，商家收到后退款',
  '买家已发货,待商家收货': '商家收到商品后为您退款',
  '商家确认收货,待退款': '商家已收到商品，款项将原路退回',
  拒绝退货: refused,
  申请换货中: '等待商家处理，同意后请寄回商品',
  '同意换货,等待买家发货': '请寄回商品并填写发货信息，商家收到后重新发货',
  '商家确认收货,等待重新发货': '商家已收到商品，将为您寄出新的商品',
  '已成功发货,等待买家收货': '新的商品已寄出，收到后请确认收货',
  '买家成功收货,换货完成': '换货已完成',
  拒绝换货: refused,
}

/**
 * What happens next in a case. The state of an exchange doesn't say whether the buyer has sent the goods, so `waybill`
 * tells.
 */
export const outlookOf = (state: string, { waybill }: AfterSaleCase) =>
  waybill && state === '同意换货,等待买家发货' ? '商品已寄出，商家收到后重新发货' : outlooks[state]

/** Adds up the refund, in yuan: the money that was paid, the balance and the points. */
export const sumBack = (...parts: (Value | undefined)[]) =>
  fromCents(parts.reduce<number>((sum, part) => sum + toCents(part), 0))

/**
 * A note for the buyer if the refund differs from the price of the goods, because of postage and coupons. Otherwise
 * empty.
 */
export function differenceIn({
  pay_price,
  balance_deduction,
  integral_deduction,
  total_price,
}: MallOrderRecord): string {
  const back = sumBack(pay_price, balance_deduction, integral_deduction)
  return toCents(back) === toCents(total_price) ? '' : `加上运费、减去优惠后，实际退回￥${priceFormat(back)}`
}
