import { designOf } from '../core/designs.ts'
import { lists } from '../goods/lists.ts'
import type { Office } from '../office.ts'

/** Addresses of pictures that this server draws, wherever they stand in a record. */
const picturesIn = (record: unknown) =>
  [...JSON.stringify(record).matchAll(/pic\/[^"]+/g)].map(([address]) => address.replaceAll('\\/', '/'))

/** As small as cards show goods. */
const thumbnail = (address: string) => `${address}_310x310.jpg`

/**
 * Draws ahead what a new phone sees first, one picture after the other. A picture takes a moment when it is drawn for the
 * first time, and the home page has thirty.
 */
export async function drawHome(office: Office, siteUrl: string) {
  const goodsOf = (fields: Record<string, string>) =>
    lists['goods_data/index']({ office, user: undefined, fields, files: [], siteUrl, isPost: false })
  const sale = await goodsOf({ specialtype: 'fastBuy' })
  const goods = await goodsOf({ apitype: 'tb', page: '1', pageSize: '10' })
  const addresses = [...picturesIn(designOf(office, 'home')), ...[sale, goods].flatMap(picturesIn).map(thumbnail)]
  for (const address of new Set(addresses)) await fetch(siteUrl + address).catch(() => undefined)
}
