/*
 * Follows an applicant through the merchant review, from the first look at the contract to the
 * cancelled account, and checks which papers are refused at once. Being under age is found only by
 * the review, so the clock has to advance between handing in and reading the result. The steps
 * share one office and one user, so their order matters.
 */
import { expect, it } from 'vitest'
import { Office } from '../office.ts'
import { phoneAt, picture } from '../testing.ts'
import { findMallGoods, keepWare } from '../wares/shelves.ts'
import { stands } from '../wares/wares.ts'

const minute = 60_000

const papers = {
  type: 0,
  name: '王小明',
  mobile: '13800000004',
  cardid: '330106199203154417',
  positive_card_img: picture,
  back_card_img: picture,
  hoid_card_img: picture,
}

it('reviews an application, gives the reason for a refusal, and opens a shop for the corrected one', async () => {
  const { office, user, get, post } = phoneAt(new Office(), '13800000004')
  const state = async () => (await post('mall_tenants/merchants')).data
  expect(await post('mall_tenants/merchants')).toMatchObject({ code: 0, data: { contract: expect.any(String) } })

  // Differs from `papers` only in the year of birth within the number, 2019 instead of 1992.
  const child = { ...papers, cardid: '330106201903154417' }
  expect(await post('mall_tenants', child)).toMatchObject({ code: 1 })
  // Correct papers don't replace those under review: the state below still has the first number.
  // They are accepted only after the refusal.
  expect(await post('mall_tenants', papers)).toMatchObject({ code: 0, msg: '您的资料正在审核中，请耐心等待' })
  expect(await state()).toMatchObject({ status: 0, cardid: child.cardid, positive_card_img: picture })

  office.advance(10 * minute)
  expect(await state()).toMatchObject({ status: 2, return_reason: expect.stringContaining('18周岁') })
  expect((await get('user/getUserInfo')).data.ismerchant).toBe(0)

  await post('mall_tenants', papers)
  office.advance(10 * minute)
  expect(await state()).toMatchObject({ status: 1, name: '王小明' })
  expect(user.merchant).toBeDefined()
  const { data } = await get('mall_tenants/statistical', { shoptype: 'mall' })
  // The shop is named after the account, not after the name in the papers.
  expect(data).toMatchObject({ shop_name: '许知远的店铺', manage: { status: 2 }, goods: 0 })
  expect(await get('mall_merchant/index', { store_id: data.manage.id })).toMatchObject({ code: 1 })
  expect(await post('mall_tenants', papers)).toMatchObject({ code: 0, msg: '您已经是商家' })

  const stand = { stand: stands.onSale, isSubmitted: true, reason: '', time: 0 }
  const filledIn = { title: '新茶', discount_price: '20.00' }
  const { id } = keepWare(office, { letter: 'Z', storeId: data.manage.id, pictures: [], ...stand, filledIn })
  expect(findMallGoods(office, 'Z', id)?.store.name).toBe('许知远的店铺')
  await post('user/cancel')
  expect(findMallGoods(office, 'Z', id)).toBeUndefined()
  // Searches the shelves as one text, so a copy of the member's name in any shop or goods would be
  // found.
  expect(JSON.stringify(office.data.shelves)).not.toContain('许知远')
})

// Each row spoils otherwise good papers in one respect, so the message can only come from that.
// The wrong card number has the right length of 18, and the company has a name, which leaves just
// the licence missing.
it.each([
  ['a name in Latin letters', { name: 'Xu' }, '请输入真实姓名'],
  ['a short phone number', { mobile: '1380000000' }, '请输入正确手机号'],
  ['a wrong number of the identity card', { cardid: 'ABCDEFGHJKLMNPQRST' }, '请输入正确格式身份证号'],
  ['a picture from elsewhere', { back_card_img: 'https://example.com/a.png' }, '请上传身份证照片'],
  ['a company without a licence', { type: 1, company_name: '杭州知远贸易有限公司' }, '请上传营业执照'],
])('refuses %s', async (_, change, msg) => {
  const { post } = phoneAt(new Office(), '13800000004')
  expect(await post('mall_tenants', { ...papers, ...change })).toMatchObject({ code: 0, msg })
})
