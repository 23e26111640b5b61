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

  test('the app shows a notice, and starts once there is a network', async ({ phone }) => {
    await expect.poll(() => phone.windows()).toEqual(['root', 'nowifi'])
    await phone.settings({ connection: 'wifi' })
    await expect.poll(() => phone.windows()).toEqual(['root'])
    await expect(phone.frame('root', 'home').getByText('淘宝', { exact: true }).first()).toBeVisible()
  })
})
