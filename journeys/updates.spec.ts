import { release } from '../backoffice/index.ts'
import { expect, test } from './support/app'

// Popups only open from the second start on. This key marks the first one as done.
test.beforeEach(async ({ page }) => {
  await page.addInitScript(() => window === top && localStorage.setItem('preference:homeLayerPrefs', 'true'))
})

test('a new version is downloaded and installed', async ({ phone, office }) => {
  Object.assign(release(office), { version: '9.0', content: '更快了\n更省了' })
  const popup = phone.frame('root', 'layer-upgrade')
  await expect(popup.getByText('V9.0')).toBeVisible()
  await popup.getByText('立即升级').tap()
  await expect(phone.document.getByText('小鹿返利 9.0')).toBeVisible()
  await phone.document.getByRole('button', { name: '安装', exact: true }).tap()
  // The phone's document loads again.
  await phone.document.waitForFunction(() => window.phone.settings?.appVersion === '9.0')
})

test('an update whose files could not be downloaded can be repeated', async ({ phone }) => {
  await phone.settings({ hotUpdate: '换上了新年的样子' })
  await phone.restart()
  const popup = phone.frame('root', 'layer-upgrade')
  await popup.getByText('立即升级').tap()
  await expect(popup.getByText('更新进度 1/1')).toBeVisible()
  await phone.back()
  await phone.settings({ connection: 'none' })
  await expect(phone.toast()).toHaveText('更新失败，请稍后重试')

  await phone.settings({ connection: 'wifi' })
  await popup.getByText('立即升级').tap()
  await phone.started()
  await expect(popup.getByText('立即升级')).toHaveCount(0)
})
