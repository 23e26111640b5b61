import type { Value } from '@/core'
import { volumeFormat } from '@/kit'

/** What is to be had for points, as the shop lists it. */
export interface ScoreGoodsRecord {
  id: Value
  title: string
  img: string
  info: string
  /** Points for one piece. */
  score: Value
  /** How many were put up in all, and how many are left. */
  num: Value
  stock: Value
  /** How much of it is gone, from 0 to 1. */
  proportion: number
}

/** The same with all that its own page tells. */
export interface ScoreGoodsDetails extends ScoreGoodsRecord {
  video?: string
  /** The points that the user has. */
  user_score: Value
  /** From when until when it can be had, in Unix seconds. */
  start_time: Value
  end_time: Value
  /** Markup, written with entities. */
  desc: string
  /** Yuan. */
  shipping: Value
  volume: Value
  fahuo_address: string
  notice: string
}

/** How many are gone, in whole 万 and 亿. */
export function changeNum(count: number): string {
  if (Number.isNaN(count) || count < 1e4) return String(count)
  return count < 1e8 ? `${Math.floor(count / 1e4)}万` : `${Math.floor(count / 1e8)}亿`
}

export const pointsText = (score?: Value) => `${volumeFormat(score)}积分`

export interface Means {
  /** Points for one piece. */
  score: number
  stock: number
  /** The points that the user has. */
  balance: number
}

export const isWithin = (count: number, { score, stock, balance }: Means) => count <= stock && count * score <= balance

/** How many somebody gets who types a number: no more than there are or than their points are good for, but always one. */
export function quantityIn(typed: string, { score, stock, balance }: Means): number {
  const wanted = Number(typed.replace(/\D/g, '')) || 1
  return Math.max(1, Math.min(wanted, stock, Math.floor(balance / score)))
}
