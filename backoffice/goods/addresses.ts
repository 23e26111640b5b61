import { findGoods, type Goods } from './catalogue.ts'
import type { Platform } from './platforms.ts'

/** The addresses of goods pages: our links, and those that people copy from the platforms. */
const addresses: [Platform | undefined, RegExp][] = [
  [undefined, /\/shop\/(?<type>tb|jd|pdd|vip|mgj|suning)\/(?<id>\d+)/],
  ['tb', /(?:taobao|tmall)\.com\/\S*?[?&]id=(?<id>\d+)/],
  ['jd', /jd\.com\/(?:product\/)?(?<id>\d+)\.html/],
  ['pdd', /yangkeduo\.com\/\S*?goods_id=(?<id>\d+)/],
  ['vip', /vip\.com\/\S*?-(?<id>\d+)\.html/],
  ['mgj', /mogu(?:jie)?\.com\/detail\/(?<id>\w+)/],
  ['suning', /suning\.com\/\S*?(?<id>\d+)\.html/],
]

/** The platform and the id of goods whose address stands in a text. */
export function addressIn(text: string): { type: Platform; id: string } | undefined {
  for (const [type, address] of addresses) {
    const found = address.exec(text)?.groups
    if (found) return { type: type ?? (found.type as Platform), id: found.id }
  }
}

/** The goods whose page an address names. */
export function goodsAt(address: string): Goods | undefined {
  const found = addressIn(address)
  return found && findGoods(found.type, found.id)
}
