/*
 * Plays the merchant's side of an exchange on the phone, while the test acts for the buyer
 * directly in the office. `exchangeIn` picks the case from the office data, and `openExchange`
 * finds it in the list by the state its card shows. Both must arrive at the same case, because the
 * object from the office is checked after the steps on the phone.
 */
import { findOrder, step, type Office } from '../backoffice/index.ts'
import { callService } from '../backoffice/trade/customer-service.ts'
import { trade } from '../backoffice/trade/state.ts'
import { expect, test } from './support/app'
import type { Phone } from './support/phone'

test.use({ account: '13800000006' })

/** A case in which a buyer has asked the merchant's shop for an exchange. */
const exchangeIn = (office: Office) =>
  trade(office).cases.find(({ order, kind, state }) => {
    // The shop is known only through the order of the case. As the state must still be 'asked',
    // the case has to be fetched before any step changes it.
    return kind === 'exchange' && state === 'asked' && findOrder(office, order)!.store === '601'
  })!

/**
 * A tap needs exactly one match in Playwright, so only one card in the list may show the given
 * state.
 */
const waiting = (phone: Phone, state: string) =>
  phone
    .frame('merchant-matter', 'merchant-matter-frame1')
    .locator('article')
    .filter({ hasText: state })
    .getByRole('button', { name: '查看详情' })

async function openExchange(phone: Phone, state = '申请换货中') {
  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  await phone.frame('root', 'user').getByText('商家中心').tap()
  await phone.page('merchant-home').getByRole('button', { name: '退款售后' }).tap()
  await waiting(phone, state).tap()
  return phone.page('refund-detail')
}

test('a merchant accepts an exchange, and sends the new goods', async ({ phone, office }) => {
  const complaint = await openExchange(phone)
  // Kept for the whole journey, because the search would no longer find this case once it is
  // accepted.
  const one = exchangeIn(office)
  await complaint.getByRole('button', { name: '同意换货' }).tap()
  const address = phone.page('merchant-receiving-address')
  await address.getByPlaceholder('请填写收货人姓名').fill('何守成')
  await address.getByPlaceholder('请填写收货人号码').fill('13800000006')
  await address.getByPlaceholder('街道、楼牌号等').fill('滨盛路100号')
  await address.getByRole('button', { name: '保存' }).tap()
  await expect(complaint.getByRole('heading', { name: '同意换货,等待买家发货' })).toBeVisible()
  // The buyer sends the old goods back. This is possible only after the merchant has accepted, and
  // the open page has to pick up the change.
  step(office, one, 'send', { parcel: { courier: '中通快递', number: 'ZT900100', sent: office.seconds() } })
  await complaint.getByRole('button', { name: '查看物流' }).tap()
  await expect(phone.page('logistics-info').getByText('ZT900100')).toBeVisible()
  await phone.back()

  // The receipt comes first: the new goods are sent only after the old ones have arrived.
  await complaint.getByRole('button', { name: '确认收货' }).tap()
  await complaint.getByRole('button', { name: '发货' }).tap()
  const parcel = phone.page('deliver-goods')
  // The courier is left out at first, so the form must refuse to submit and ask for one.
  await parcel.getByPlaceholder('请填写物流单号').fill('SF900200')
  await parcel.getByRole('button', { name: '提交' }).tap()
  await expect(phone.toast()).toHaveText('请选择物流公司')
  await parcel.getByText('请选择物流公司').tap()
  await phone.page('matter-logistics').getByText('顺丰速运').tap()
  await phone.page('matter-logistics').getByRole('button', { name: '提交' }).tap()
  await parcel.getByRole('button', { name: '提交' }).tap()
  await expect(complaint.getByRole('heading', { name: '已成功发货,等待买家收货' })).toBeVisible()
  // The parcel with the new goods is stored apart from the one that the buyer sent back.
  expect(one.replacement).toMatchObject({ courier: '顺丰速运', number: 'SF900200' })
})

test('a merchant answers the customer service once about a refusal', async ({ phone, office }) => {
  const one = exchangeIn(office)
  // The refusal comes before the call to the customer service, whose question the merchant then
  // answers.
  step(office, one, 'refuse')
  callService(office, one, '茶叶受潮了', [])
  const complaint = await openExchange(phone, '拒绝换货')
  await complaint.getByRole('button', { name: '介入回复' }).tap()
  const reply = phone.page('refuse-refund-reason')
  await reply.getByRole('textbox').fill('发货时密封完好，请提供受潮照片')
  await reply.getByRole('button', { name: '提交' }).tap()
  // The button goes away after the answer, which is what limits the merchant to one.
  await expect(complaint.getByRole('button', { name: '介入回复' })).toBeHidden()
  expect(one.answer).toBe('发货时密封完好，请提供受潮照片')
})
