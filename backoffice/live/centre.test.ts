/*
 * Adds up an anchor's commission in three ways, and expects the same total on the home page, over
 * broadcasts with videos, and over the orders.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { phoneAt } from '../testing.ts'

// Only `Date` is faked, so real timers go on. Months count from 0: this is 15 March.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 2, 15, 10), toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

/**
 * Adds in hundredths and rounds once, so that 0.1 and 0.2 give 0.3 exactly.
 */
const sum = (amounts: number[]) => Math.round(amounts.reduce((all, amount) => all + amount * 100, 0)) / 100

it('gives anchors the same total on their home page, in the list of broadcasts and videos, and in their orders', async () => {
  const { user, get } = phoneAt(undefined, '13800000003')
  const aid = user.anchor!.id
  const { total_com: total } = (await get('anchor_user/index')).data

  const lives = (await get('anchor_user/getRecords', { aid, page: 1 })).data
  const videos = (await get('short_video/videoList', { aid, page: 1 })).data
  expect(sum([...lives, ...videos].map(({ commission }) => commission))).toBe(total)

  const expected: number[] = []
  // The number of pages isn't known; a code other than 1 marks the end.
  for (let page = 1; ; page++) {
    const { code, data } = await get('mall_order/index', { type: 'live', orderStatus: 'all', page })
    if (code !== 1) break
    expected.push(...data.data.map((order: { expected: number }) => order.expected))
  }
  expect(sum(expected)).toBe(total)
})
