/*
 * Follows a user's orders from the personal centre: filtering them, claiming one that belongs to
 * no user, and copying and saving the contacts of the customer service. The filters are checked by
 * the fields of the calls that reach the back office, the claim by an order that the test places
 * there beforehand.
 */
import { catalogue } from '../backoffice/goods/catalogue.ts'
import { goodsLink } from '../backoffice/goods/links.ts'
import { placeTaobaoOrder } from '../backoffice/partners/taobao.ts'
import { expect, test } from './support/app'
import type { Phone } from './support/phone'

test.use({ account: '13800000002' })

/**
 * Returns after the tap without waiting for the page that opens; the next step in a test does
 * that.
 */
const inPersonalCentre = async (phone: Phone, text: string) => {
  await phone.page('root').getByText('我的').tap()
  await phone.frame('root', 'user').getByText(text).first().tap()
}

test('orders are filtered by platform and date, and the buyers of team orders can be hidden', async ({
  phone,
  office,
}) => {
  // Looks up the latest call anew each time. A test has to wait for the page to show a result
  // first, or it reads the call before.
  const asked = () => office.calls.findLast(({ endpoint }) => endpoint === 'order_record/index')!.fields

  await inPersonalCentre(phone, '全部订单')
  await phone.page('order-all').getByRole('button', { name: '京东' }).tap()
  const window = phone.page('order')
  const own = phone.frame('order', 'order-frame0')
  await expect(own.getByText(/订单编号:\d/).first()).toBeVisible()
  expect(asked()).toMatchObject({ type: 'jd', time: 'all', customTime: '', status: '0' })

  await window.getByRole('button', { name: '筛选' }).tap()
  const filter = phone.frame('order', 'order-screening')
  // The first of the buttons with this text is for the platform, which changes `type` from `jd` to
  // `all`.
  await filter.getByRole('button', { name: '全部' }).first().tap()
  await filter.getByText('上月').tap()
  await filter.getByText('开始日期').tap()
  await phone.frame('order', 'prevdate').getByText('确定').tap()
  await expect(filter.getByText(/^\d{4}-\d+-\d+$/)).toBeVisible()
  await filter.getByText('确定').tap()
  await expect(own.getByText('查询成功')).toBeVisible()
  // `customTime` has the start and the end with a comma between them. Only a start was chosen, so
  // nothing follows the comma.
  expect(asked()).toMatchObject({ type: 'all', time: 'last month', customTime: expect.stringMatching(/^\d+,$/) })

  // Clears the choices again, so that the platform and dates from above don't narrow the team
  // orders.
  await window.getByRole('button', { name: '筛选' }).tap()
  await filter.getByText('重置').tap()
  await filter.getByText('确定').tap()
  await window.getByText('团队订单').tap()
  const team = phone.frame('order', 'order-frame1')
  await expect(team.getByText(/订单编号:\d/).first()).toBeVisible()
  await team.getByText('买家').tap()
  await expect(team.getByRole('heading', { name: '*****' }).first()).toBeVisible()

  // Marks the calls so far, so that the last check sees only those made after the goods were
  // opened.
  const former = office.calls.length
  await team.locator('.goods').first().tap()
  await expect(phone.page('goods-details*').getByText('￥').first()).toBeVisible()
  await phone.back()
  await expect.poll(() => office.calls.slice(former).some(({ fields }) => fields.status === '1')).toBe(true)
})

test('a user claims an order that was credited to no user, and finds it in the list', async ({ phone, office }) => {
  const goods = catalogue.find(({ letter }) => letter === 'C')!
  // The link is made with no user in its last argument, so the order isn't credited to anyone and
  // can be claimed.
  const number = placeTaobaoOrder(office, goodsLink({ siteUrl: 'https://shop.example/' }, goods, undefined))

  await inPersonalCentre(phone, '找回订单')
  const retrieval = phone.page('order-back')
  const field = retrieval.getByPlaceholder('请输入您的淘宝/京东/拼多多订单编号')
  // No order has this number, so the search has to say that it found nothing.
  await field.fill('123')
  await retrieval.getByText('查询订单').tap()
  await expect(retrieval.getByText('未查询到该订单')).toBeVisible()
  await field.fill(number)
  await retrieval.getByText('查询订单').tap()
  await retrieval.getByText('立即认领').tap()
  await expect(retrieval.getByText('已认领')).toBeVisible()
  await phone.back()

  // The personal centre is still selected after going back, so only the entry has to be tapped.
  await phone.frame('root', 'user').getByText('全部订单').tap()
  await phone.page('order-all').getByRole('button', { name: '全部' }).first().tap()
  await expect(phone.frame('order', 'order-frame0').getByText(`订单编号:${number}`)).toBeVisible()
})

test('the contacts of the customer service can be copied and saved', async ({ phone }) => {
  await inPersonalCentre(phone, '联系客服')
  const service = phone.page('service')
  await service.getByText('复制').first().tap()
  // The copy may finish after the tap, so the clipboard is read until it has the text.
  await expect.poll(() => phone.clipboard()).toBe('xiaolu_kefu')
  await service.getByText('保存二维码到手机').tap()
  await expect(phone.toast().getByText('保存成功')).toBeVisible()
})
