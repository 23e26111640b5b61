import {
  cartOf,
  findMallGoods,
  move,
  openingGoods,
  ordersOf,
  place,
  putInCart,
  ship,
  userByMobile,
} from '../backoffice/index.ts'
import { expect, test } from './support/app'

const account = '13800000004'

test.use({ account })

test('switches keep their new state while the server is slow, and later changes include it', async ({
  phone,
  office,
}) => {
  const user = userByMobile(office, account)!
  user.push = '1,2,3,4'
  await phone.started()
  await phone.open('usersite', 'user/site')
  office.faults.delay('user/privacyAjpush', 1000)
  const open = phone.page('usersite').getByText('推送提醒')
  const turn = (name: string) => phone.page('ruso-push').getByRole('switch', { name })
  await open.tap()
  await turn('每日爆款').tap()
  await turn('佣金消息').tap()
  await phone.back()
  await open.tap()
  await expect(turn('每日爆款')).toHaveAttribute('aria-checked', 'false')
  await turn('用户消息').tap()
  await phone.back()
  await expect.poll(() => user.push).toBe('2')
})

test('the cart keeps each tap on "+", even if the user leaves at once', async ({ phone, office }) => {
  const user = userByMobile(office, account)!
  const goods = findMallGoods(office, 'Z', openingGoods.Z[0].id)!
  putInCart(office, user, goods, goods.variants[0]?.attr ?? [])
  office.faults.delay('o2o_mall_cart/modifyAmount', 500)
  await phone.started()
  const open = () => phone.open('shopping-cart', 'mall/shopping-cart-win', { storeType: 'mall' })
  const cart = phone.frame('shopping-cart', 'shopping-cart-frame0')
  const count = cart.getByRole('button', { name: '数量' })
  await open()
  for (const _ of [2, 3, 4]) await cart.getByRole('button', { name: '增加' }).tap()
  await phone.back()
  await open()
  await expect(count).toHaveText('4')
  expect(cartOf(office, user, 'Z')[0].amount).toBe(4)
})

test('two quick taps on one button confirm only one parcel', async ({ phone, office }) => {
  const waiting = () =>
    ordersOf(office, userByMobile(office, account)!).filter(({ state }) => state === 'shipped').length
  const before = waiting()
  await phone.started()
  await phone.open('mall-order', 'o2o-mall/order-win', { type: 'mall' })
  const list = phone.frame('mall-order', 'order-mall-frame0')
  await list.getByRole('button', { name: '待收货' }).tap()
  const confirm = list.getByRole('button', { name: '确认收货' })
  await expect(confirm).toHaveCount(before)
  await phone.tapTwice(confirm.first(), 400)
  await expect(confirm).toHaveCount(before - 1)
  expect(waiting()).toBe(before - 1)
})

test('quick taps on the buttons of two orders confirm exactly these two', async ({ phone, office }) => {
  const user = userByMobile(office, account)!
  // A message about the orders would cover the tabs.
  user.push = ''
  const goods = openingGoods.Z.find(({ variants }) => variants.length)!
  const receiver = { name: '许知远', mobile: account, address: '四川省成都市武侯区科华北路65号' }
  /** Milliseconds between the two taps, and until the server answers. */
  const hurries = [
    [400, 0],
    [400, 300],
    [800, 150],
    [1200, 300],
  ]
  for (const number of hurries.flatMap((_, at) => [`ZT${at}A`, `ZT${at}B`])) {
    const [order] = place(office, user, [{ goods, attr: goods.variants[0].attr, count: 1 }], { receiver })
    if (typeof order === 'string') throw new Error(order)
    move(office, order, 'pay', 'buyer')
    ship(office, order, { courier: '中通快递', number })
  }
  const waiting = () => ordersOf(office, user).filter(({ state }) => state === 'shipped')
  await phone.started()
  await phone.open('mall-order', 'o2o-mall/order-win', { type: 'mall' })
  const list = phone.frame('mall-order', 'order-mall-frame0')
  const confirm = list.getByRole('button', { name: '确认收货' })
  const done = list.getByRole('button', { name: '去评价' })
  for (const [pause, delay] of hurries) {
    const [, , ...others] = waiting()
    await list.getByRole('button', { name: '待收货' }).tap()
    await expect(done).toHaveCount(0)
    await expect(confirm).toHaveCount(others.length + 2)
    office.faults.delay('mall_order_operation/confirmreceipt', delay)
    const { x, y } = (await confirm.nth(1).boundingBox())!
    await confirm.first().tap()
    await phone.document.waitForTimeout(pause)
    await phone.tapAt({ x: x + 5, y: y + 5 })
    await expect(done).toHaveCount(2)
    expect(waiting()).toEqual(others)
  }
})

test('a user who leaves while the payment is prepared is told where to find the order', async ({ phone, office }) => {
  const goods = openingGoods.Z.find(({ variants }) => !variants.length)!
  office.faults.delay('o2o_mall_order_payment/getOrderInfo', 2000)
  await phone.started()
  await phone.open('pay-mall', 'mall/pay-mall', { type: 'details', id: goods.id, num: 1 })
  const isPreparing = phone.document.waitForRequest(/getOrderInfo/)
  await phone.page('pay-mall').getByRole('button', { name: '支付订单' }).tap()
  await isPreparing
  await phone.back()
  await expect(phone.toast()).toHaveText('订单已提交，请在“我的订单”中查看')
})

test.describe('an anchor', () => {
  test.use({ account: '13800000003' })

  test('leaves the live room by going back before its controls have loaded', async ({ phone, context }) => {
    await phone.started()
    let sendCode = () => {}
    const released = new Promise<void>((resolve) => (sendCode = resolve))
    await context.route('**/code/videolive-liveroom-frame*', (route) => released.then(() => route.continue()))
    await phone.open('videolive-liveroom', 'videolive/videolive-liveroom-win')
    await expect(phone.document.locator('[data-frame=videolive-liveroom-frame]')).toHaveCount(1)
    await phone.back()
    await expect.poll(() => phone.windows()).toEqual(['root'])
    sendCode()
  })
})
