import { expect, test } from './support/app'

test('the app opens on its home page and turns to the other tabs', async ({ phone }) => {
  const t = Date.now()
  const root = phone.page('root')
  await expect(phone.frame('root', 'home').getByText('淘宝', { exact: true }).first()).toBeVisible()
  console.log('home', Date.now() - t)
  await root.getByRole('button', { name: '我的' }).tap()
  console.log('tap', Date.now() - t)
})
