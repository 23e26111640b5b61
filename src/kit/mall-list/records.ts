import type { GoodsRecord, Value } from '@/core'
import { priceFormat, volumeFormat } from '../filters'
import type { Earnings } from '../goods-list/earnings'

/** Goods of the mall or of a local shop, as lists show them. */
export interface ListedMallGoods extends GoodsRecord {
  /** A short description. */
  info?: string
  score?: Value
  /** 1: there is a coupon for the goods, worth `offset_price`. */
  coupon?: Value
  offset_price?: Value
  address?: string
  /** In metres. */
  distance?: Value
  /** Set when the shop delivers. */
  delivery_time?: Value
  /** 0: delivery costs `postage`. */
  is_postage?: Value
  postage?: Value
}

export interface Store {
  id: Value
  shop_name?: string
  score?: Value
  address?: string
  distance?: Value
  /** A coupon takes off `offset_price` from `least_price` on. */
  least_price?: Value
  offset_price?: Value
  list?: { id: Value; image?: string; title?: string; discount_price?: Value }[]
}

export function distanceText(distance: Value | undefined): string {
  const metres = Number(distance)
  if (!metres) return ''
  return metres < 1000 ? `${Math.round(metres)}m` : `${Math.round(metres / 1000)}km`
}

export const scoreText = (score: Value | undefined) => (Number(score) > 1 ? String(score) : '1.0')

/** The texts that a card can show. An empty text is left out. */
export const cardTexts = {
  info: (goods: ListedMallGoods) => goods.info ?? '',
  sales: (goods: ListedMallGoods) => `销量 ${volumeFormat(goods.volume)}份`,
  hot: (goods: ListedMallGoods) => `热卖${volumeFormat(goods.volume)}份`,
  grabbed: (goods: ListedMallGoods) => `已抢${volumeFormat(goods.volume)}件`,
  score: (goods: ListedMallGoods) => `评分：${scoreText(goods.score)}`,
  address: (goods: ListedMallGoods) => goods.address ?? '',
  distance: (goods: ListedMallGoods) => distanceText(goods.distance),
  postage: (goods: ListedMallGoods) =>
    Number(goods.is_postage ?? 1) === 0 && Number(goods.postage) > 0 ? `配送费:${priceFormat(goods.postage)}元` : '',
  profit: (goods: ListedMallGoods, { earns }: Earnings) => (earns(goods) ? `赚:${priceFormat(goods.commission)}` : ''),
  earning: (goods: ListedMallGoods, { earns, label }: Earnings) =>
    earns(goods) ? `${label}￥${priceFormat(goods.commission)}` : '',
}

/** Leaves out the cents from 1000 yuan on, as two badges have to fit on a narrow card. */
const short = (amount: Value | undefined) => priceFormat(Number(amount) >= 1000 ? Math.round(Number(amount)) : amount)

/** The texts with the user's income and, if it is higher, with that of the next level. */
export function earningBadges(
  goods: ListedMallGoods,
  { earns, earnsMore, label, upgradeLabel }: Earnings,
  isNarrow = false,
) {
  if (!earns(goods)) return []
  if (!earnsMore(goods)) return [`${label} ￥${priceFormat(goods.commission)}`]
  const amount = isNarrow ? short : priceFormat
  return [`${label} ￥${amount(goods.commission)}`, `${upgradeLabel} ￥${amount(goods.commission_sub?.[0])}`]
}
