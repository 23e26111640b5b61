import type { Value } from '@/core'

/** An order for which the user got a subsidy. */
export interface SubsidyOrder {
  order: string
  status: Value
  img: string
  title: string
  /** Unix seconds. */
  create_time: Value
  /** When it was settled or expired. */
  earning_time?: Value
  pay_price: Value
  goods_number: Value
  money: Value
}

export type Totals = Record<string, Value | null>

interface Settings {
  title: string
  group: string
  frame: string
  totals: { url: string; figures: [label: string, field: string][] }
  list: string
  empty: string
  /** The text of each tab, and the server's name for it. */
  tabs: [text: string, key: string][]
  /** The label of an order's subsidy. */
  amount: string
  states: Record<string, string>
}

/** The texts, endpoints and fields of the two kinds of subsidies. */
const settings = {
  gift: {
    title: '我的淘礼金',
    group: 'TaoMoneyGroup',
    frame: 'marketing/tao-money-frame',
    totals: {
      url: 'tao_li_jin/info',
      figures: [
        ['总优惠', 'total_money'],
        ['总数量', 'total'],
      ],
    },
    list: 'tao_li_jin/TaoOrder',
    empty: '暂无订单',
    tabs: [
      ['未失效', 'complete'],
      ['已失效', 'NoComplete'],
    ],
    amount: '淘礼金',
    states: { 0: '订单已收货', 1: '订单已结算', 2: '订单已失效', 3: '订单已付款', 4: '订单维权退款' },
  },
  refund: {
    title: '购买记录',
    group: 'ZeroRecordGroup',
    frame: 'marketing/zero-record-frame',
    totals: {
      url: 'zero_order/info',
      figures: [
        ['已返款(元)', 'complete'],
        ['待返款(元)', 'payment'],
        ['已退款(元)', 'failure'],
      ],
    },
    list: 'zero_order/index',
    empty: '暂无记录',
    tabs: [
      ['全部', 'all'],
      ['已返款', 'complete'],
      ['待返款', 'payment'],
      ['已退款', 'refund'],
      ['已失效', 'failure'],
    ],
    amount: '待返金额',
    states: { 0: '待返款', 1: '已返款', 2: '已失效', 3: '待返款', 4: '已失效' },
  },
} satisfies Record<string, Settings>

export type Kind = keyof typeof settings

export const settingsOf = (kind: Kind): Settings => settings[kind]

/** The subsidy of an order. Empty if the order was refunded, "--" if it has expired. */
export function subsidyText({ status, money }: SubsidyOrder) {
  if (Number(status) === 4) return ''
  return Number(status) === 2 ? '--' : `￥${money}`
}
