/*
 * Takes a buyer from goods through the variant picker and the settlement to the payment, and
 * compares the result pages with the orders that the office holds. Most journeys share the route
 * up to the settlement through `buyNow`, and part ways there: the payment succeeds or fails, the
 * order is refused, the price changes or the answer gets lost. Such disturbances are set up after
 * the settlement has opened, because they must hit the order and not the pages before it. Order
 * counts are read before the purchase, and the newest order after it.
 */
import type { FrameLocator } from '@playwright/test'
import { balance, findMallGoods, openingGoods, ordersOf, userByMobile, type Office } from '../backoffice/index.ts'
import { keepWare } from '../backoffice/wares/shelves.ts'
import { stands } from '../backoffice/wares/wares.ts'
import { expect, test } from './support/app'
import { chooseVariant, typePassword } from './support/buying'
import type { Phone } from './support/phone'

const buyer = '13800000002'

test.use({ account: buyer })

/**
 * Relies on `ordersOf` listing the newest order first. Called before the new order exists, it
 * would give an older one.
 */
const newest = (office: Office) => ordersOf(office, userByMobile(office, buyer)!)[0]

/** Opens goods of the mall from the home page. */
async function openMallGoods(phone: Phone, index = 0): Promise<FrameLocator> {
  await phone.started()
  await phone.frame('root', 'home').getByText('自营商城').first().tap()
  await phone.frame('mall', 'mall').locator('.goods-card').nth(index).tap()
  // The star stands for the goods id at the end of the window name, so the caller needn't know
  // which goods the card showed.
  return phone.page('goods-details*')
}

/** Opens the settlement for goods of the mall, without the cart. */
async function buyNow(phone: Phone): Promise<FrameLocator> {
  const goods = await openMallGoods(phone)
  await goods.getByRole('button', { name: '购买省' }).tap()
  const picker = await chooseVariant(phone)
  await picker.locator('footer button').last().tap()
  const settlement = phone.page('pay-mall')
  // The subtotal appears once the settlement has its amounts, so callers can tap and read at once.
  await expect(settlement.getByText('小计')).toBeVisible()
  return settlement
}

test('a user orders goods, and pays from the balance and with Alipay', async ({ phone, office, page }) => {
  const user = userByMobile(office, buyer)!
  // Has to be read before the payment, which takes its share from the balance.
  const before = balance(office, user)
  const settlement = await buyNow(phone)
  // Raises the amount from 1 to 2, which the stored order must show as its count.
  await settlement.getByRole('button', { name: '增加' }).tap()
  await settlement.getByText('更多支付方式').tap()
  await settlement.getByRole('switch', { name: '余额抵扣' }).tap()
  // Read after the switch is on, so this is the rest that is left for Alipay.
  const due = await settlement.locator('.pay-bar b').textContent()
  // Two quick clicks must still lead to one password prompt and one payment page.
  await settlement.getByRole('button', { name: '支付订单' }).dblclick()
  await typePassword(settlement)
  // The payment page writes two decimals while the settlement may leave them out, so the amount is
  // converted first: '￥12.5' becomes '12.50'.
  await expect(page.getByText(`${Number(due!.replace('￥', '')).toFixed(2)}`)).toBeVisible()
  await page.getByRole('button', { name: '确认支付' }).tap()

  const result = phone.page('operate-status')
  await expect(result.getByText('支付成功')).toBeVisible()
  const order = newest(office)
  expect(order).toMatchObject({ state: 'paid', count: 2, means: 'alipay' })
  // `order.sum.balance` is the share taken from the balance. The stored means is still Alipay,
  // which paid the rest.
  expect(balance(office, user)).toBe(before - order.sum.balance)

  await result.getByRole('button', { name: '查看我的订单' }).tap()
  const first = phone.frame('order', 'order-mall-frame0').locator('article').first()
  await expect(first).toContainText('待发货')
  await expect(first).toContainText(order.title)
  // The settlement and the result have closed, so the user returns to the goods.
  await phone.back()
  await expect.poll(() => phone.windows()).toEqual(['root', 'mall', expect.stringContaining('goods-details')])
})

test('an order whose payment fails is kept, and can be paid later', async ({ phone, office, page }) => {
  const count = ordersOf(office, userByMobile(office, buyer)!).length
  const settlement = await buyNow(phone)
  await settlement.getByRole('button', { name: '支付订单' }).tap()
  await page.getByRole('button', { name: '让支付失败' }).tap()
  const result = phone.page('operate-status')
  await expect(result.getByText('未支付成功')).toBeVisible()
  // The order is stored before the payment is decided, so a failed payment leaves one more order
  // than before.
  expect(ordersOf(office, userByMobile(office, buyer)!)).toHaveLength(count + 1)

  await result.getByRole('button', { name: '查看我的订单' }).tap()
  const list = phone.frame('order', 'order-mall-frame0')
  await list.getByRole('button', { name: '待付款' }).tap()
  // The object is fetched while the order is unpaid and checked again after the payment, so the
  // check relies on the office changing orders in place.
  const order = newest(office)
  await list.getByText(order.title).first().tap()
  const details = phone.page('mall-order-details')
  await details.getByRole('button', { name: '支付订单' }).tap()
  const chooser = phone.frame('mall-order-details', 'layer-chose-pay')
  await chooser.getByText('微信支付').tap()
  await chooser.getByRole('button', { name: '去付款' }).tap()
  await page.getByRole('button', { name: '确认支付' }).tap()
  await expect(phone.page('operate-status').getByText('微信支付')).toBeVisible()
  expect(order).toMatchObject({ state: 'paid', means: 'wechat' })

  // The details close, and the list below has only the orders that are still unpaid.
  await expect.poll(() => phone.windows()).not.toContain('mall-order-details')
  await phone.back()
  // The check goes by title, so the buyer must have no other unpaid order for the same goods.
  await expect(list.getByText(order.title)).toHaveCount(0)
})

test('an order that the balance covers needs only the pay password', async ({ phone, office }) => {
  const merchant = userByMobile(office, '13800000006')!.merchant!
  // The copy keeps the other mall rules of the merchant. It must be in place before the settlement
  // opens, as it decides how much of the price the balance may cover.
  merchant.rules.mall = { ...merchant.rules.mall, balance: 1, bai: 100 }
  // Prices are in cents, so this picks goods under 300 yuan. Postage is ruled out too, because the
  // amount due has to reach zero.
  const tea = openingGoods.Z.find(({ store, price, postage }) => store.id === '601' && price < 30_000 && !postage.fee)!
  await phone.started()
  await phone.open(`goods-details${tea.id}`, 'mall/goods-details', { id: tea.id })
  await phone.page('goods-details*').getByRole('button', { name: '购买省' }).tap()
  await (await chooseVariant(phone)).locator('footer button').last().tap()

  const settlement = phone.page('pay-mall')
  await settlement.getByText('更多支付方式').tap()
  await settlement.getByRole('switch', { name: '余额抵扣' }).tap()
  // With nothing left to pay, the password leads straight to the result, and no payment page has
  // to be confirmed.
  await expect(settlement.locator('.pay-bar b')).toHaveText('￥0')
  await settlement.getByRole('button', { name: '支付订单' }).tap()
  await typePassword(settlement)
  await expect(phone.page('operate-status').getByText('在线支付')).toBeVisible()
  expect(newest(office)).toMatchObject({ state: 'paid', means: 'balance', goodsId: tea.id })
})

test('a refused order shows the reason, and is not stored', async ({ phone, office }) => {
  const count = ordersOf(office, userByMobile(office, buyer)!).length
  const settlement = await buyNow(phone)
  // Set only now, so that the pages up to the settlement load normally and the refusal meets the
  // order itself. The toast must repeat `msg`.
  office.faults.refuse('mall_order_settlement/pay', { code: 0, msg: '商品库存不足', data: '' })
  await settlement.getByRole('button', { name: '支付订单' }).tap()
  await expect(phone.toast()).toHaveText('商品库存不足')
  await expect.poll(() => phone.windows()).not.toContain('pay-mall')
  expect(ordersOf(office, userByMobile(office, buyer)!)).toHaveLength(count)
})

test('goods whose price has changed before the order show the new price', async ({ phone, office }) => {
  const settlement = await buyNow(phone)
  // The window name ends with the goods id: 'goods-details123' gives '123'.
  const id = (await phone.windows()).find((name) => name.startsWith('goods-details'))!.slice('goods-details'.length)
  const { letter, store, pictures } = findMallGoods(office, 'Z', id)!
  // The goods stay on sale, so the order fails because of the new price and not because the goods
  // are gone.
  const stand = { stand: stands.onSale, isSubmitted: true, reason: '', time: 0 }
  // The price changes while the settlement still shows the old one. Form values are strings in
  // yuan, and '987.00' appears on the goods page as ￥987.
  keepWare(office, { letter, id, storeId: store.id, pictures, filledIn: { discount_price: '987.00' }, ...stand })
  await settlement.getByRole('button', { name: '支付订单' }).tap()
  await expect(phone.toast()).toHaveText('商品价格已更新，请重新下单')
  await expect(phone.page('goods-details*').getByText('￥987').first()).toBeVisible()
})

test('an order whose answer got lost is placed only once', async ({ phone, office, page }) => {
  const count = ordersOf(office, userByMobile(office, buyer)!).length
  const settlement = await buyNow(phone)
  const submit = settlement.getByRole('button', { name: '支付订单' })
  const call = /mall_order_settlement\/pay/
  // Fetching first lets the office handle the order, and aborting afterwards makes the app see a
  // network failure. With `times: 1` the second attempt goes through untouched.
  await page.route(call, (route) => route.fetch().then(() => route.abort()), { times: 1 })
  await submit.tap()
  await expect(phone.toast()).toContainText('网络不给力')
  // The order may exist by now, so the user can't change the goods and the address any more.
  await expect(settlement.locator('[inert]').getByText('小计')).toBeVisible()
  // Sends the same order again. The count at the end must rise by one, so the office has to treat
  // both attempts as one order.
  await submit.tap()
  await page.getByRole('button', { name: '确认支付' }).tap()
  await expect(phone.page('operate-status').getByText('支付成功')).toBeVisible()
  expect(ordersOf(office, userByMobile(office, buyer)!).length).toBe(count + 1)
})

test('goods in the cart are changed, ticked and ordered together', async ({ phone, office, page }) => {
  // Two different cards, so that the cart holds two entries which become two orders.
  for (const index of [1, 4]) {
    const goods = await openMallGoods(phone, index)
    await goods.getByRole('button', { name: '购物' }).tap()
    const picker = await chooseVariant(phone)
    await picker.getByRole('button', { name: '加入购物车' }).tap()
    await expect(phone.toast()).toHaveText('添加成功')
    // `openMallGoods` begins at the home page, so each round needs a freshly started app.
    await phone.restart()
  }
  await phone.started()
  await phone.frame('root', 'home').getByText('自营商城').first().tap()
  await phone.page('mall').getByText('购物车').tap()

  const cart = phone.frame('shopping-cart', 'shopping-cart-frame0')
  // One entry gets a higher amount, so the total must take amounts into account and not just add
  // up single prices.
  await cart.getByRole('button', { name: '增加' }).first().tap()
  await cart.getByRole('checkbox', { name: '全选' }).tap()
  // Read before the order is placed, as the cart is empty afterwards.
  const total = await cart.locator('.pay-bar b').textContent()
  await cart.getByRole('button', { name: '选好了' }).tap()

  const settlement = phone.page('pay-mall')
  // There is one subtotal for each of the two orders.
  await expect(settlement.getByText('小计')).toHaveCount(2)
  await settlement.getByText('微信').first().tap()
  await settlement.getByRole('button', { name: '支付订单' }).tap()
  await page.getByRole('button', { name: '确认支付' }).tap()
  await expect(phone.page('operate-status').getByText('支付成功')).toBeVisible()

  const [one, other] = ordersOf(office, userByMobile(office, buyer)!)
  // Orders that are paid together share one number, so a number alone does not identify a single
  // order.
  expect(one.number).toBe(other.number)
  // The sums are in cents: 5000 and 2550 must give '￥75.50' in the cart.
  expect(total).toBe(`￥${((one.sum.goods + other.sum.goods) / 100).toFixed(2)}`)
  await phone.back()
  await expect(cart.getByText('暂无商品')).toBeVisible()
})
