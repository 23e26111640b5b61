/*
 * Plays one buyer on the phone through refunds, a return, an exchange, a refused claim and a
 * review. A test picks an existing order by its state, files the request through the app's
 * windows, and checks the outcome both on the screen and in the records of the office. The claims
 * move on in two ways: office.advance lets time pass until the shop has acted, while step makes
 * the shop act at once. Afterwards openCase reopens the claim by its expected state, so a claim
 * that has not moved on fails there. Orders are fetched once and read again later, which relies on
 * the office changing those same objects.
 */
import type { Page } from '@playwright/test'
import sharp from 'sharp'
import {
  billsOf,
  caseOf,
  findMallGoods,
  isReviewed,
  ordersOf,
  step,
  userByMobile,
  type Office,
} from '../backoffice/index.ts'
import { expect, test } from './support/app'
import type { Phone } from './support/phone'

const buyer = '13800000002'

test.use({ account: buyer })

// Otherwise notices would cover the tabs when the journeys skip time.
test.beforeEach(({ office }) => void (userByMobile(office, buyer)!.push = ''))

type Order = ReturnType<typeof ordersOf>[number]

const hour = 60 * 60_000

/**
 * Takes the first match in the sequence that ordersOf gives. The assertion hides a miss from the
 * compiler, so if the buyer has no such order, the test breaks where the order is first used.
 */
const orderIn = (office: Office, wanted: Order['state']) =>
  ordersOf(office, userByMobile(office, buyer)!).find(({ source, state }) => source === 'Z' && state === wanted)!

/**
 * One frame serves for the list whichever tab was tapped, so callers need not know which tab is
 * open.
 */
const orders = (phone: Phone) => phone.frame('mall-order', 'order-mall-frame0')

/** Opens the details of an order from a tab of the list. */
async function openOrder(phone: Phone, { title }: Order, tab: string) {
  await phone.open('mall-order', 'o2o-mall/order-win', { type: 'mall' })
  // Names match by substring unless exact is set, and a tap fails if several elements match.
  await orders(phone).getByRole('button', { name: tab, exact: true }).first().tap()
  // The title alone identifies the order here, and first() settles the case where it occurs more
  // than once.
  await orders(phone).getByText(title).first().tap()
  return phone.page('mall-order-details')
}

/** Opens the buyer's case about an order, by the button that shows its state. */
async function openCase(phone: Phone, order: Order, state: string) {
  // The state is both the way in and a check: the tap waits for a button with exactly this label
  // and times out if the claim is in another state.
  const details = await openOrder(phone, order, '退款/售后')
  await details.getByRole('button', { name: state, exact: true }).tap()
  return phone.page('mall-refund-details')
}

async function addPicture(page: Page, form: ReturnType<Phone['page']>) {
  // The picture is drawn in memory, a plain JPEG of 60 by 60 pixels, so no image file has to be
  // kept for the tests.
  const buffer = await sharp({ create: { width: 60, height: 60, channels: 3, background: '#c86' } })
    .jpeg()
    .toBuffer()
  await form.getByRole('button', { name: '添加图片' }).tap()
  // The choice of a source and the file input are found on the page itself, outside the frame of
  // the form, which is why the helper needs both arguments.
  await page.getByText('从相册中选择').tap()
  await page.locator('input[type=file]').setInputFiles({ name: 'IMG_1.JPG', mimeType: 'image/jpeg', buffer })
  // Waiting for the counter keeps the caller from submitting before the upload is done. It expects
  // the number 1, so the helper suits a form that has no picture yet.
  await expect(form.getByText('已上传1/')).toBeVisible()
}

/**
 * Windows close with a delay, hence the poll. The comparison is exact: the form, the claim and the
 * order details must all be gone, with the list left on top of the root.
 */
const backAtOrders = (phone: Phone) => expect.poll(() => phone.windows()).toEqual(['root', 'mall-order'])

test('a buyer gets a refund for an order that has not been sent', async ({ phone, office }) => {
  const order = orderIn(office, 'paid')
  await phone.started()
  const details = await openOrder(phone, order, '待发货')
  await details.getByRole('button', { name: '退款' }).tap()
  const form = phone.page('mall-refund')
  const submit = form.getByRole('button', { name: '提交' })
  // Without a reason the form can't be sent. The two taps below open the reasons and choose one.
  await expect(submit).toBeDisabled()
  await form.getByText('退款原因:').tap()
  await form.getByText('尺码拍错/不喜欢/效果差').tap()
  // An impatient user may tap twice. The test still expects the normal ending, and a refund paid
  // twice would upset the sum of the bills checked at the end.
  await submit.dblclick()
  await expect(phone.toast()).toHaveText('提交成功')
  await backAtOrders(phone)

  // No step is called in this test: the office settles the refund by itself once its clock has
  // moved.
  office.advance(3 * hour)
  const one = await openCase(phone, order, '退款成功')
  const { goods, postage, coupon } = order.sum
  // Sums are kept in hundredths. Goods of 5000, postage of 600 and a coupon of 1050 give 4550 /
  // 100, so the text sought is ￥45.5, which is also found within ￥45.50.
  await expect(one.getByText('退款总金额')).toContainText(`￥${(goods + postage - coupon) / 100}`)
  expect(order.state).toBe('refunded')
  // Only the bills of this order, as the user may have earned other money in the meantime.
  const bills = billsOf(office, userByMobile(office, buyer)!, 'money').filter(({ about }) => about.order === order.id)
  // Amounts carry a sign, so a payment of -4550 and its refund of 4550 add up to 0.
  expect(bills.reduce((sum, { amount }) => sum + amount, 0)).toBe(0)
})

test('a buyer returns goods to the address of the shop and gets a refund', async ({ phone, office, page }) => {
  const order = orderIn(office, 'received')
  await phone.started()
  const details = await openOrder(phone, order, '待评价')
  await details.getByRole('button', { name: '申请售后' }).tap()
  await phone.page('mall-refund-service').getByText('我要退货退款').tap()
  const form = phone.page('mall-refund')
  await form.getByText('退货原因:').tap()
  await form.getByText('质量问题').tap()
  await addPicture(page, form)
  await form.getByRole('button', { name: '提交' }).tap()
  await backAtOrders(phone)

  // Two hours are enough for the shop to agree, after which the claim shows 退货中 and has an address
  // for the return.
  office.advance(2 * hour)
  const one = await openCase(phone, order, '退货中')
  await expect(one.getByText('寄回地址：')).toContainText(caseOf(office, order)!.returnTo!.address)
  await one.getByRole('button', { name: '填写发货信息' }).tap()
  const shipment = phone.page('write-order-information')
  // The spaces around the number are deliberate. The parcel is expected below as ZT100200, so they
  // have to be trimmed on the way.
  await shipment.getByPlaceholder('请填写物流单号').fill(' ZT100200 ')
  // A number alone is not enough. The courier and a picture are added before the button is tapped.
  await expect(shipment.getByRole('button', { name: '提交' })).toBeDisabled()
  await shipment.getByRole('button', { name: '物流公司' }).tap()
  await shipment.getByText('中通快递').tap()
  await addPicture(page, shipment)
  await shipment.getByRole('button', { name: '提交' }).tap()
  await backAtOrders(phone)
  expect(caseOf(office, order)).toMatchObject({ state: 'sent', parcel: { courier: '中通快递', number: 'ZT100200' } })

  // The buyer does nothing more: within these three days the parcel is dealt with and the money
  // goes back.
  office.advance(72 * hour)
  await expect((await openCase(phone, order, '退货成功')).getByText('款项已原路退回')).toBeVisible()
})

test('goods are exchanged for another variant', async ({ phone, office }) => {
  const order = orderIn(office, 'received')
  await phone.started()
  const details = await openOrder(phone, order, '待评价')
  await details.getByRole('button', { name: '申请售后' }).tap()
  await phone.page('mall-refund-service').getByText('我要换货').tap()
  const form = phone.page('mall-refund')
  await form.getByText('换货原因:').tap()
  await form.getByText('卖家发错货').tap()
  await form.getByText('换货属性:').tap()
  const picker = phone.frame('mall-refund', 'attrAlert')
  // The size can be chosen before the colour. Only variants with the same price can be chosen.
  const { variants } = findMallGoods(office, 'Z', order.goodsId)!
  // Any variant in stock at the price of the order would do. The search starts from the end of the
  // list, and the test needs at least one match.
  const wanted = variants.findLast(({ stock, price }) => stock && price === order.sum.price)!
  // For the values ['红', 'L'] this taps L first and 红 second. toReversed returns a copy, whereas
  // reverse would reorder the variant itself, which comes from the office. The exact match keeps L
  // from also finding XL.
  for (const value of wanted.attr.toReversed()) await picker.getByRole('button', { name: value, exact: true }).tap()
  await picker.getByRole('button', { name: '确定' }).tap()
  await form.getByRole('button', { name: '提交' }).tap()
  await backAtOrders(phone)

  // This object is kept and read again in the last line, after the buyer has confirmed the
  // receipt.
  const asked = caseOf(office, order)!
  // The test never enters a receiver, so the form must have taken the one of the order.
  expect(asked).toMatchObject({ kind: 'exchange', receiver: { mobile: order.receiver!.mobile } })
  // The const assertion keeps the names as literal types. Otherwise they would widen to string,
  // and the comparison and the call below would lose their check.
  const steps = ['agree', 'send', 'takeBack', 'resend'] as const
  const sent = { courier: '中通快递', number: 'ZT7', sent: office.seconds() }
  // The claim is taken through its stages without waiting for the clock. Of these steps, resend is
  // the one that is given the replacement parcel.
  for (const name of steps) step(office, asked, name, name === 'resend' ? { replacement: sent } : {})
  office.advance(2 * hour)
  const one = await openCase(phone, order, '换货中')
  await one.getByText('您的包裹已揽收').tap()
  // ZT7 was given to the replacement alone, so finding it here proves that the page tracks that
  // parcel.
  await expect(phone.page('logistics-info').getByText('物流编号:ZT7')).toBeVisible()
  await phone.back()
  await one.getByRole('button', { name: '确认收货' }).tap()
  await backAtOrders(phone)
  expect(asked.state).toBe('done')
})

test('after a refusal the buyer asks the customer service, which takes one request at a time', async ({
  phone,
  office,
  page,
}) => {
  const order = orderIn(office, 'received')
  await phone.started()
  const details = await openOrder(phone, order, '待评价')
  await details.getByRole('button', { name: '申请售后' }).tap()
  await phone.page('mall-refund-service').getByText('我要退款').tap()
  const form = phone.page('mall-refund')
  await form.getByText('退款原因:').tap()
  await form.getByText('质量问题').tap()
  await form.getByRole('button', { name: '提交' }).tap()
  await backAtOrders(phone)
  // The refusal is made before any time passes, so the shop can't have settled the claim by
  // itself. The pair of facts appears in the history as 理由：商品没有问题.
  step(office, caseOf(office, order)!, 'refuse', { facts: [['理由', '商品没有问题']] })

  const one = await openCase(phone, order, '退款失败')
  await expect(one.getByText('拒绝退款')).toBeVisible()
  await one.getByText('协商历史', { exact: true }).tap()
  await expect(phone.page('discuss-history').getByText('理由：商品没有问题')).toBeVisible()
  await phone.back()
  await one.getByRole('button', { name: '客服介入' }).tap()
  const call = phone.page('kefu')
  await call.getByPlaceholder('请填写介入说明').fill('屏幕有裂痕')
  // An explanation without a picture leaves the button disabled.
  await expect(call.getByRole('button', { name: '提交' })).toBeDisabled()
  await addPicture(page, call)
  await call.getByRole('button', { name: '提交' }).tap()
  await expect.poll(() => phone.windows()).not.toContain('kefu')
  // The first request is still open, so this tap must bring up a notice instead of the form.
  await one.getByRole('button', { name: '客服介入' }).tap()
  await expect(phone.toast()).toHaveText('客服介入中,请等待处理结果！')

  // The shop doesn't answer the customer service in time.
  await phone.back()
  // Two steps back lead from the claim over the order details to the list. They suffice because
  // the second tap on 客服介入 opened no window.
  await phone.back()
  await backAtOrders(phone)
  office.advance(26 * hour)
  await expect((await openCase(phone, order, '退款成功')).getByText('退款总金额')).toBeVisible()
})

test('a buyer writes a review, which is then listed with the others', async ({ phone, office, page }) => {
  const order = orderIn(office, 'received')
  await phone.started()
  await phone.open('mall-order', 'o2o-mall/order-win', { type: 'mall', status: 'failure' })
  const card = orders(phone).locator('article', { hasText: order.title }).first()
  await card.getByRole('button', { name: '去评价' }).tap()
  const form = phone.page('publish-evaluate')
  await form.getByRole('button', { name: '一般' }).tap()
  // This text has nine characters with its comma, one short of the ten that are required. The
  // longer one below has fourteen.
  await form.getByPlaceholder('请输入10个字以上的评论').fill('东西还可以，就是慢')
  await expect(form.getByRole('button', { name: '发布评论' })).toBeDisabled()
  await form.getByPlaceholder('请输入10个字以上的评论').fill('东西还可以，就是来得慢了一点')
  await addPicture(page, form)
  // Signing with the real name is what lets the test look for the username in the list later.
  await form.getByText('实名评论').tap()
  await form.getByRole('button', { name: '发布评论' }).tap()
  await expect(phone.toast()).toHaveText('发布成功')
  await backAtOrders(phone)
  expect(isReviewed(office, order)).toBe(true)

  await phone.open('comment', 'o2o-mall/comment-win', { id: order.goodsId, type: 'mall' })
  const reviews = phone.frame('comment', 'o2o-mall-comment-frame')
  const mine = reviews.locator('article', { hasText: '就是来得慢了一点' })
  await expect(mine).toContainText(userByMobile(office, buyer)!.username)
  // The review was rated 一般, so it must vanish among the good ones. It has a picture, so the
  // filter after that must bring it back.
  await reviews.getByRole('button', { name: '好评' }).tap()
  await expect(mine).toHaveCount(0)
  await reviews.getByRole('button', { name: '有图' }).tap()
  await expect(mine).toBeVisible()
})
