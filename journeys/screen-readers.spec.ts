/*
 * Opens a series of pages on top of each other and checks the name of each one's frame. Afterwards
 * axe runs inside the frames of the whole phone, including the app's own windows below the opened
 * pages. What it finds is reduced to serious faults and reported for the frame that has them.
 */
import { readFileSync } from 'node:fs'
import type axe from 'axe-core'
import type { Route } from '../src/core/open'
import { expect, test } from './support/app'

const script = readFileSync('node_modules/axe-core/axe.min.js', 'utf8')

/** Pages, each with the name that its frame has for screen readers. */
const pages: [Route, string][] = [
  ['user/site', '设置'],
  ['user/order-win', '我的订单'],
  ['goods/search', '搜索'],
  ['marketing/task-index', '任务中心'],
  ['user/edit-address', '新建收货地址'],
  ['layer/chose-pay', '支付订单'],
]

test.use({ account: '13800000001' })

test('screen readers find names for pages, popups, buttons and fields', async ({ phone, page }) => {
  await phone.started()
  for (const [route, title] of pages) {
    await phone.open(route, route)
    await expect(page.locator(`iframe[data-window="${route}"][data-frame=""]`)).toHaveAccessibleName(title)
  }
  await phone.rest()

  // A frame that has already been removed can't run any script, so it is left out.
  for (const frame of page.frames().filter((frame) => !frame.isDetached())) {
    await frame.evaluate(script)
    const faults = await frame.evaluate(async () => {
      const { run } = (window as unknown as { axe: typeof axe }).axe
      // The loop visits the frames itself, so axe must not descend into them and report their
      // faults twice. Colour contrast is not examined.
      const { violations } = await run({ iframes: false, rules: { 'color-contrast': { enabled: false } } })
      const severe = violations.filter(({ impact }) => impact === 'serious' || impact === 'critical')
      // A rule gives one entry for each element that breaks it, with the element's HTML, so three
      // unnamed buttons make three lines.
      return severe.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`))
    })
    // A soft check lets the loop go on, so that one run lists the faults of all frames. The title
    // tells which frame they belong to.
    expect.soft(faults, await frame.title()).toEqual([])
  }
})
