import { choose } from '@/core'

/** Goods in a cart, or in an order that isn't paid yet. */
export interface GoodsLine {
  id?: unknown
  total_num?: string | number
  stock: string | number
  /** The limit for each buyer; 0 means no limit. */
  quota?: string | number
  /** How many the buyer may still buy. Carts don't have it. */
  buyTime?: string | number
}

/** Returns why this number can't be bought, or `undefined` if it can. */
export function whyNot(count: number, { stock, quota, buyTime }: GoodsLine): string | undefined {
  // Converted to a text, as the number 0 would count as missing.
  const allowed = Number(quota) > 0 ? Number(String(buyTime ?? '') || quota) : Infinity
  if (count <= Math.min(allowed, Number(stock))) return undefined
  return allowed < Number(stock) ? '已达最大限购次数' : '已达最大库存'
}

/**
 * Lets the user type a number, up to the limit. If `cart` is given, the server has changed that cart before the answer
 * comes. 1 is the cart of the mall, 2 that of the local shops.
 */
export const askQuantity = async (goods: GoodsLine, cart?: 1 | 2): Promise<number | undefined> =>
  (await choose('layer/edit-goods-num', { goods, curent: cart }, { name: 'layer-chose-pay' }))?.num
