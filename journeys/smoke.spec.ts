import { expect, test } from './support/app'

test.describe('with an account', () => {
  test.use({ account: '13800000001' })

  test('the app opens on its home page and knows its user', async ({ phone }) => {
    await expect(phone.frame('root', 'home').getByText('淘宝', { exact: true }).first()).toBeVisible()
    await phone.page('root').getByRole('button', { name: '我的' }).tap()
    await expect(phone.frame('root', 'user').getByText('林一舟')).toBeVisible()
  })
})

test.describe('without a network', () => {
  test.use({ settings: { connection: 'none' } })

  test('the app says so, and starts when there is one', async ({ phone }) => {
    await expect.poll(() => phone.windows()).toEqual(['root', 'nowifi'])
    await phone.settings({ connection: 'wifi' })
    await phone.page('nowifi').getByRole('button', { name: '刷新页面' }).tap()
    await expect.poll(() => phone.windows()).toEqual(['root'])
    await expect(phone.frame('root', 'home').getByText('淘宝', { exact: true }).first()).toBeVisible()
  })
})

test('a window goes with the back key, and with a swipe from the left edge', async ({ phone }) => {
  await expect(phone.frame('root', 'home').locator('#app')).toBeVisible()
  const open = async () => {
    await phone.open('login', 'pelDologinVux/pelDologinVux')
    await expect(phone.page('login').getByText('我已阅读并同意')).toBeInViewport()
  }
  await open()
  await phone.back()
  await expect.poll(() => phone.windows()).toEqual(['root'])

  await open()
  await phone.swipe({ x: 8, y: 300 }, { x: 320, y: 310 })
  await expect.poll(() => phone.windows()).toEqual(['root'])
})
