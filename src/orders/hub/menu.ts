import type { RouteRecord } from '@/core'

interface Entry {
  name: string
  image: string
  route: RouteRecord
}

export interface Section {
  name: string
  /** A short explanation beside the name. */
  detail?: string
  /** Opens the list with all orders of the section. */
  all?: RouteRecord
  /** Shown only in apps with a mall of their own. */
  isMall?: boolean
  entries: Entry[]
}

const route = (name: string, url: string, pageParam: Record<string, string>): RouteRecord => ({
  name,
  url,
  islogin: 1,
  openType: 'win',
  pageParam,
})

/** The entries of a section. Their pictures are numbered: `<icons>-1.png`, `<icons>-2.png` and so on. */
const entries = (icons: string, open: (code: string) => RouteRecord, codes: [text: string, code: string][]) =>
  codes.map(([name, code], index) => ({
    name,
    image: `/image/icon/${icons}-${index + 1}.png`,
    route: open(code),
  }))

const platform = (shopType: string): RouteRecord => ({
  ...route('order', 'user/order-win', { status: '0', ...(shopType && { shopType }) }),
  power: '3|1',
  title: '个人中心/我的订单',
})

const rebate = (orderType: string) => route('rebate-order', 'rebate/rebate-order-win', { orderType })

const buyer = (type: string) => (status: string) =>
  route('mall-order', 'o2o-mall/order-win', { type, ...(status && { status }) })

/** All lists of orders in the app. */
export const sections: Section[] = [
  {
    name: '电商平台订单',
    detail: '（淘宝、京东、拼多多等订单）',
    entries: entries('pingtai', platform, [
      ['全部', ''],
      ['淘宝', 'tao'],
      ['京东', 'jd'],
      ['拼多多', 'pdd'],
      ['蘑菇街', 'mgj'],
      ['唯品会', 'vip'],
      ['苏宁', 'suning'],
    ]),
  },
  {
    name: '商城返利订单',
    all: rebate('all'),
    entries: entries('fanli-dingdan', rebate, [
      ['全部', 'all'],
      ['已付款', 'payment'],
      ['已结算', 'complete'],
      ['已失效', 'failure'],
      ['退款/售后', 'refund'],
    ]),
  },
  {
    name: '自营商城订单',
    all: buyer('mall')(''),
    isMall: true,
    entries: entries('ziying-dingdan', buyer('mall'), [
      ['待付款', 'payment'],
      ['待发货', 'delivery'],
      ['待收货', 'complete'],
      ['待评价', 'failure'],
      ['退款/售后', 'refund'],
    ]),
  },
  {
    name: 'O2O订单',
    all: buyer('o2o')(''),
    isMall: true,
    entries: entries('o2o', buyer('o2o'), [
      ['全部', 'all'],
      ['待付款', 'payment'],
      ['待使用', 'complete'],
      ['待评价', 'failure'],
      ['退款/售后', 'refund'],
    ]),
  },
]
