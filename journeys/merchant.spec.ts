/*
 * Follows a merchant through shipping, complaints, bills and the switch to a local shop, with the
 * office standing in for the buyer. `sell` creates a paid order without using the phone,
 * `openDashboard` leads to the merchant centre, and `firstOrder` ties a card in the list to its
 * order number. The steps on the phone are then checked against the pages and the office's own
 * records. Counts have to be read before a sale, since the sale changes them.
 */
import { caseOf, openingGoods, place, userByMobile, type Office } from '../backoffice/index.ts'
import { pay } from '../backoffice/partners/payment.ts'
import { preparePayment } from '../backoffice/trade/pay.ts'
import { expect, test } from './support/app'
import type { Phone } from './support/phone'

const buyer = '13800000002'
const merchant = '13800000006'

test.use({ account: merchant })

/**
 * The address form later shows this mobile number, which proves that it was filled from the order.
 */
const receiver = { name: '苏晚晴', mobile: buyer, address: '上海市静安区南京西路1038号' }

/** Places and pays an order at the merchant's shop. */
function sell(office: Office) {
  // Both the goods and the chosen variant need stock, because goods in stock can still have a
  // variant that is sold out. A stock of 0 counts as false in both searches.
  const goods = openingGoods.Z.find(({ store, stock }) => store.name === '何记茶铺' && stock)!
  const { attr } = goods.variants.find(({ stock }) => stock)!
  const placed = place(office, userByMobile(office, buyer)!, [{ goods, attr, count: 1 }], { receiver })
  // `place` answers with a text when it refuses an order, and with a list of orders otherwise.
  // Throwing here shows the reason instead of a confusing failure later.
  if (typeof placed === 'string') throw new Error(placed)
  // One item makes one order, so the first entry is the whole result.
  const [order] = placed
  // Settles the Alipay payment in the office, so the order is paid when it is returned and counts
  // as waiting for shipment.
  pay(office, preparePayment(office, [order], 'alipay')!.alipay)
  return order
}

async function openDashboard(phone: Phone) {
  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  await phone.frame('root', 'user').getByText('商家中心').tap()
  return phone.page('merchant-home')
}

const orders = (phone: Phone) => phone.frame('merchant-matter', 'merchant-matter-frame1')

test('a merchant gets a message about an order and ships it, and the buyer can follow the parcel', async ({
  phone,
  office,
}) => {
  const dashboard = await openDashboard(phone)
  await expect(dashboard.getByRole('heading', { name: '何记茶铺' })).toBeVisible()
  const waiting = dashboard.getByRole('button', { name: '待发货' })
  // `parseInt` stops at the first character that is not a digit, so a label of '3 待发货' gives 3,
  // and 4 is expected after the sale. Reading it after `sell` would count the new order twice.
  const count = parseInt(await waiting.innerText()) + 1
  const order = sell(office)
  // The dashboard was open before the sale, so it has to update the count by itself.
  await expect(waiting).toContainText(String(count))

  await dashboard.getByRole('button', { name: '消息' }).tap()
  // The newest message is expected at the top, and the order number on the next page confirms that
  // it is the right one.
  const message = phone.frame('merchant-pushlog', 'pelDomerchant-push-log-frameVux0').locator('article').first()
  await message.getByText('查看详情').tap()
  const details = phone.page('matter-order-details')
  await expect(details.getByText(order.number)).toBeVisible()

  await details.getByRole('button', { name: '修改地址' }).tap()
  const address = phone.page('merchant-address-edit')
  await expect(address.getByPlaceholder('收货人号码')).toHaveValue(buyer)
  await address.getByPlaceholder('街道、楼牌号等').fill('上海市静安区南京西路1038号5楼前台')
  await address.getByRole('button', { name: '提交' }).tap()
  await expect(details.getByText('5楼前台')).toBeVisible()

  await details.getByRole('button', { name: '发货' }).tap()
  const parcel = phone.page('deliver-goods')
  await parcel.getByText('请选择物流公司').tap()
  await phone.page('matter-logistics').getByText('中通快递').tap()
  await phone.page('matter-logistics').getByRole('button', { name: '提交' }).tap()
  await parcel.getByPlaceholder('请填写物流单号').fill('ZT900100')
  await parcel.getByRole('button', { name: '提交' }).tap()
  await expect(details.getByText('待收货')).toBeVisible()
  // `order` is still the object that `sell` returned, so the check relies on the office adding the
  // parcel to it in place.
  expect(order.parcel).toMatchObject({ courier: '中通快递', number: 'ZT900100' })

  // Two steps back close the order and then the messages, which uncovers the dashboard.
  await phone.back()
  await phone.back()
  // The shipped order no longer waits, so the count is back to what it was before the sale.
  await expect(waiting).toContainText(String(count - 1))

  // Changes the account on the same phone, and opens the parcel page directly with the order's id.
  await phone.loginAs(buyer)
  await phone.open('logistics-info', 'mall/logistics-info', { orderid: order.id })
  await expect(phone.page('logistics-info').getByText('ZT900100')).toBeVisible()
})

/** The first order in a state. `card` finds it only while it is in that state. */
async function firstOrder(phone: Phone, state: string) {
  const cards = orders(phone).locator('article').filter({ hasText: state })
  // Takes the first run of ten or more digits on the card as the order number, so no longer number
  // may stand before it. Without any card in this state the step fails.
  const number = /\d{10,}/.exec(await cards.first().innerText())![0]
  // The number keeps the locator on this order. With the state alone it would move on to the next
  // card once this one changes.
  return { number, card: cards.filter({ hasText: number }) }
}

test('a merchant accepts a refund and pays it, and refuses an exchange', async ({ phone, office }) => {
  const dashboard = await openDashboard(phone)
  await dashboard.getByRole('button', { name: '退款售后' }).tap()
  const { card: asked } = await firstOrder(phone, '申请退款中')
  await asked.getByRole('button', { name: '查看详情' }).tap()

  const complaint = phone.page('refund-detail')
  await complaint.getByRole('button', { name: '同意退款' }).tap()
  await phone.frame('refund-detail', 'confirm').getByText('确认').tap()
  // Accepting the refund does not pay it yet, so the money takes this second step.
  await complaint.getByRole('button', { name: '执行退款' }).tap()
  await expect(complaint.getByRole('heading', { name: '退款成功' })).toBeVisible()
  await phone.back()
  // The card no longer shows the old state, so a locator that needs both state and number finds
  // nothing.
  await expect(asked).toBeHidden()
  // While the case slides out, it would get the tap.
  await expect(phone.document.locator('.window.gone')).toHaveCount(0)

  const { card: exchange, number } = await firstOrder(phone, '申请换货中')
  await exchange.getByRole('button', { name: '查看详情' }).tap()
  // `complaint` names a window and not a case, so the same locator now works on the second case.
  await complaint.getByRole('button', { name: '拒绝换货' }).tap()
  const refusal = phone.page('refuse-refund-reason')
  // A refusal needs a reason, so the button stays disabled while the text is empty.
  await expect(refusal.getByRole('button', { name: '提交' })).toBeDisabled()
  await refusal.getByRole('textbox').fill('茶叶已经拆封，不能再次销售')
  await refusal.getByRole('button', { name: '提交' }).tap()
  await expect(complaint.getByRole('heading', { name: '拒绝换货' })).toBeVisible()
  // The office keeps its trade data without a precise type here, so the type of an order is
  // borrowed from the second parameter of `caseOf`.
  const order = office.data.trade as { orders: Parameters<typeof caseOf>[1][] }
  expect(
    caseOf(
      office,
      order.orders.find((one) => one.number === number)!,
    )?.state,
  ).toBe('refused')
})

test('a merchant opens all other bills of the same buyer', async ({ phone, office }) => {
  // Makes sure that the buyer has at least one bill with this shop.
  sell(office)
  const dashboard = await openDashboard(phone)
  await dashboard.getByRole('button', { name: '商家账单' }).tap()
  await phone.page('merchants-bill').getByRole('button', { name: '自营商场 - 苏晚晴' }).first().tap()
  await phone.page('merchant-bill-details').getByText('查看来往记录').tap()
  const dealings = phone.page('merchants-bill-contact')
  await expect(dealings.getByRole('button', { name: '来自 - 苏晚晴' }).first()).toBeVisible()
  // Together with the line above, this shows that the list has entries and that none of them
  // belongs to another buyer.
  await expect(dealings.getByRole('button', { name: '来自' }).filter({ hasNotText: '苏晚晴' })).toHaveCount(0)
  // Two steps back close the dealings and the bill, and leave the list of bills open.
  await phone.back()
  await phone.back()
  await expect.poll(() => phone.windows()).toEqual(['root', 'merchant-home', 'merchants-bill'])
})

test('a merchant without a local shop is told where to apply for one', async ({ phone, office }) => {
  // Changed before the dashboard opens, so the page loads a merchant who has only the mall shop.
  userByMobile(office, merchant)!.merchant!.o2oStoreId = ''
  const dashboard = await openDashboard(phone)
  await expect(dashboard.getByText('何记茶铺', { exact: true })).toBeVisible()
  await dashboard.getByRole('button', { name: '切换' }).tap()
  await dashboard.getByRole('button', { name: 'O2O店铺' }).tap()
  await expect(dashboard.getByText('待使用')).toBeVisible()
  // Without a local shop there is no shop name to show, so the heading falls back to the general
  // title.
  await expect(dashboard.getByRole('heading', { name: '商家中心' })).toBeVisible()
  // The payment code belongs to a shop, so the tap opens a notice on where to apply.
  await dashboard.getByText('商品收款码').tap()
  await expect(phone.frame('merchant-home', 'rule').getByText('前往PC商家管理申请店铺')).toBeVisible()
})
