import type { Page } from '@playwright/test'
import { expect, test } from './support/app'

const document = 'pelDouserVux/pelDodocumentVux'

/** Draws a finger over the screen. */
async function swipe(page: Page, from: number, to: number, { y = 500, rest = 0 } = {}) {
  const touch = await page.context().newCDPSession(page)
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', x?: number) =>
    touch.send('Input.dispatchTouchEvent', { type, touchPoints: x === undefined ? [] : [{ x, y }] })
  await send('touchStart', from)
  for (let step = 1; step <= 8; step++) await send('touchMove', from + ((to - from) * step) / 8)
  await page.waitForTimeout(rest)
  await send('touchEnd')
}

test('windows cover each other, come forward under their name and close with the back key', async ({ phone }) => {
  await phone.open('first', document, { title: '第一', cid: 5 })
  await phone.open('second', document, { title: '第二', cid: 200 })
  await expect(phone.page('second').getByRole('heading', { name: '第二' })).toBeVisible()

  await phone.open('first', document, { title: '又一次', cid: 5 })
  expect(await phone.windows()).toEqual(['root', 'second', 'first'])
  await expect(phone.page('first').getByRole('heading', { name: '第一' })).toBeVisible()

  await phone.back()
  await phone.back()
  expect(await phone.windows()).toEqual(['root'])
  await expect(phone.frame('root', 'home').getByText('猜你喜欢')).toBeVisible()
})

test('a drag from the left edge takes a window away, a short one lets it stay', async ({ phone, page }) => {
  await phone.open('help', document, { title: '帮助', cid: 5 })
  const title = phone.page('help').getByRole('heading', { name: '帮助' })
  await expect(title).toBeInViewport()

  await swipe(page, 8, 60, { rest: 120 })
  expect(await phone.windows()).toEqual(['root', 'help'])

  // The window may still be on its way back.
  await expect(async () => {
    await swipe(page, 8, 300)
    expect(await phone.windows()).toEqual(['root'])
  }).toPass()
})

test('a swipe turns to the next category, and the strip follows', async ({ phone, page }) => {
  const strip = phone.page('root').locator('header nav').last()
  await expect(phone.frame('root', 'home').getByText('猜你喜欢')).toBeAttached()

  // The launch picture may still lie over the page.
  await expect(async () => {
    await swipe(page, 330, 60, { y: 640 })
    await expect(strip.locator('.cur')).not.toHaveText('精选', { timeout: 500 })
  }).toPass()
  await swipe(page, 60, 330, { y: 640 })
  await expect(strip.locator('.cur')).toHaveText('精选')
})

test('a page that nobody has written is told and opens nothing', async ({ phone }) => {
  await phone.open('nothing', 'pelDonoVux/pelDopageVux')
  await expect(phone.toast()).toHaveText('页面暂未开放')
  expect(await phone.windows()).toEqual(['root'])
  expect(await phone.failures()).toMatchObject([{ page: 'pelDonoVux/pelDopageVux' }])
})
