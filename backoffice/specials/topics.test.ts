import { expect, it } from 'vitest'
import { phoneAt } from '../testing.ts'

const phone = phoneAt()

/** The first page of a list. */
async function first(endpoint: string, fields: Record<string, string | number>) {
  const { code, data } = await phone.get(endpoint, { ...fields, page: 1 })
  expect(code).toBe(1)
  return data.goodslist ?? data
}

const tabsOf = async (endpoint: string, fields = {}) => (await phone.get(endpoint, fields)).data

it('has goods in every tab', async () => {
  const lists: [string, Record<string, string | number>][] = []
  const bigBrands = await tabsOf('brand_promote/cateLists')
  for (const cid of bigBrands.keys()) lists.push(['brand_promote/lists', { cid }])
  for (const [cid] of await tabsOf('brand_shop/cateList')) lists.push(['brand_shop/index', { cid }])
  for (const specialtype of ['couponLive', 'largeCoupon', 'highCommission', 'brandCoupon', 'maternalChild'])
    for (const { material_id } of await tabsOf('tao_bao_special/index', { specialtype }))
      lists.push(['tao_bao_special/index', { material_id }])
  for (const material_id of [1, 2, 10, 22, 24, 25, 26, 27, 28, 29, 30, 31, 32, 33, 34])
    lists.push(['jing_dong_special/index', { specialtype: 'selectGoods', material_id }])

  const empty = []
  for (const [endpoint, fields] of lists) if (!(await first(endpoint, fields)).length) empty.push([endpoint, fields])
  expect(empty).toEqual([])
})

it('shows only goods of a brand on the brand’s page', async () => {
  for (const { id, name, goods } of await first('brand_promote/lists', { cid: 0 })) {
    const all = await first('brand_promote/detials', { id })
    expect(all.slice(0, 3)).toEqual(goods)
    expect(all.every(({ title }: { title: string }) => title.includes(name))).toBe(true)
  }
  expect(await phone.get('brand_promote/detials', { id: 'constructor', page: 1 })).toMatchObject({ code: 0 })
})

it('lists the goods on the card of a theme first on its page', async () => {
  const venues = await first('pdd_special/index', { specialtype: 'themeVenue' })
  for (const { id, goods } of venues)
    expect((await first('pdd_special/index', { specialtype: 'themeVenue', id })).slice(0, 3)).toMatchObject(goods)
})

it('links coupons for daily life to pages that exist', async () => {
  for (const { cid, childCate } of await tabsOf('life_coupon/cateList')) {
    const all = await first('life_coupon/index', { firstId: cid, secondId: 0 })
    const parts = []
    for (const part of childCate)
      parts.push(...(await first('life_coupon/index', { firstId: cid, secondId: part.cid })))
    expect(parts.slice(0, 20)).toEqual(all)
    for (const coupon of parts) expect((await phone.request(coupon.coupon_url)).status).toBe(200)
  }
})
