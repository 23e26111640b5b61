import type { Value } from '@/core'
import { volumeFormat } from '@/kit'

/** Goods that users get for points, as the list of the points shop has them. */
export interface ScoreGoodsRecord {
  id: Value
  title: string
  img: string
  info: string
  /** Points for one piece. */
  score: Value
  /** The number of pieces that were offered in all. */
  num: Value
  /** The number of pieces that are left. */
  stock: Value
  /** The share of `num` that is gone, from 0 to 1. */
  proportion: number
}

/** Goods of the points shop with everything that their details page shows. */
export interface ScoreGoodsDetails extends ScoreGoodsRecord {
  video?: string
  /** The points that the user has. */
  user_score: Value
  /** The beginning of the exchange, in Unix seconds. */
  start_time: Value
  /** The end of the exchange, in Unix seconds. */
  end_time: Value
  /** Markup, written with entities. */
  desc: string
  /** Yuan. */
  shipping: Value
  volume: Value
  fahuo_address: string
  notice: string
}

/** Writes a number, from 10,000 on in whole 万 or 亿. */
export function changeNum(count: number): string {
  if (Number.isNaN(count) || count < 1e4) return String(count)
  return count < 1e8 ? `${Math.floor(count / 1e4)}万` : `${Math.floor(count / 1e8)}亿`
}

export const pointsText = (score?: Value) => `${volumeFormat(score)}积分`

/** What limits the quantity of an exchange. */
export interface ExchangeLimits {
  /** Points for one piece. */
  score: number
  stock: number
  /** The points that the user has. */
  balance: number
}

export const isWithin = (count: number, { score, stock, balance }: ExchangeLimits) =>
  count <= stock && count * score <= balance

/** The quantity for a typed text: at most what the stock and the user's points allow, and at least one. */
export function quantityIn(typed: string, { score, stock, balance }: ExchangeLimits): number {
  const count = Number(typed.replace(/\D/g, '')) || 1
  return Math.max(1, Math.min(count, stock, Math.floor(balance / score)))
}
