import { designOf } from '../core/designs.ts'
import { lists } from '../goods/lists.ts'
import type { Office } from '../office.ts'

/** The addresses of all pictures in a record that this server draws. */
const picturesIn = (record: unknown) =>
  [...JSON.stringify(record).matchAll(/pic\/[^"]+/g)].map(([address]) => address.replaceAll('\\/', '/'))

/** The size in which cards show goods. */
const thumbnail = (address: string) => `${address}_310x310.jpg`

/**
 * Draws the pictures of the home page before anybody opens it, one after the other. Drawing a picture for the first time takes
 * a moment, and the home page has thirty.
 */
export async function drawHome(office: Office, siteUrl: string) {
  const goodsOf = (fields: Record<string, string>) =>
    lists['goods_data/index']({ office, user: undefined, fields, files: [], siteUrl, isPost: false })
  const sale = await goodsOf({ specialtype: 'fastBuy' })
  const goods = await goodsOf({ apitype: 'tb', page: '1', pageSize: '10' })
  const addresses = [...picturesIn(designOf(office, 'home')), ...[sale, goods].flatMap(picturesIn).map(thumbnail)]
  for (const address of new Set(addresses)) await fetch(siteUrl + address).catch(() => undefined)
}
