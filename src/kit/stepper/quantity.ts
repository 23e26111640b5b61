import { choose } from '@/core'

/** A line of a cart or of an order that is about to be paid. */
export interface GoodsLine {
  id?: unknown
  total_num?: string | number
  stock: string | number
  /** How many one buyer may have; 0 is as many as they like. */
  quota?: string | number
  /** How many of these the buyer has left; a cart doesn't know. */
  buyTime?: string | number
}

/** Why so many can't be bought, or nothing when they can. */
export function whyNot(count: number, { stock, quota, buyTime }: GoodsLine): string | undefined {
  // As a text, none left isn't taken for unknown.
  const allowed = Number(quota) > 0 ? Number(String(buyTime ?? '') || quota) : Infinity
  if (count <= Math.min(allowed, Number(stock))) return undefined
  return allowed < Number(stock) ? '已达最大限购次数' : '已达最大库存'
}

/**
 * Lets the user type how many they want, up to what is allowed. With the number of a cart, 1 for the mall and 2 for shops
 * nearby, the server changes that line before the answer comes.
 */
export const askQuantity = async (goods: GoodsLine, cart?: 1 | 2): Promise<number | undefined> =>
  (await choose('layer/edit-goods-num', { goods, curent: cart }, { name: 'layer-chose-pay' }))?.num
