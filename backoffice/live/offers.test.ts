/*
 * Asks one endpoint for goods, first as an anchor and then as a merchant in the same office. The
 * steps build on each other, as goods collected midway show up in the next list.
 */
import { expect, it } from 'vitest'
import { phoneAt } from '../testing.ts'

interface Offer {
  goods_id: string
  store_id: string
  promotion: string
  discount_price: string
}

it('offers anchors goods with a commission and collected goods, and merchants only goods of their own shop', async () => {
  const anchor = phoneAt(undefined, '13800000003')
  const offers = async (fields: Record<string, string>, phone = anchor): Promise<Offer[]> =>
    (await phone.get('anchor_user/getgoodsInfo', { type: '0', anchor: '0', page: '1', ...fields })).data

  const best = await offers({ sort: 'commission_desc' })
  expect(Number(best[0].promotion)).toBeGreaterThan(Number((await offers({ sort: 'commission_asc' }))[0].promotion))

  expect(await offers({ anchor: '1' })).toEqual([])
  const [first, second] = best.map(({ goods_id }) => goods_id)
  for (const goods_id of [first, second]) await anchor.get('anchor_user/addAnchorGoods', { goods_id, type: '0' })
  // Collected goods come back with the latest first.
  expect((await offers({ anchor: '1' })).map(({ goods_id }) => goods_id)).toEqual([second, first])

  const merchant = phoneAt(anchor.office, '13800000006')
  const own = await offers({ type: '1', store_id: best[0].store_id }, merchant)
  // The shop comes from the merchant's account, whatever `store_id` was sent. An empty list would
  // fail here too.
  expect([...new Set(own.map(({ store_id }) => store_id))]).toEqual([merchant.user.merchant!.mallStoreId])
})
