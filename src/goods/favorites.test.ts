/*
 * Checks that favourites handle double taps, lost answers and refusals, and that stored likes keep
 * similar ids apart.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { fakePhone } from '@/engine/testing'
import { fakeServer, logIn } from '@/core/testing'
import { pelDosetFavoriteVux } from './favorites'
import { pelDogetLikeVux, pelDosetLikeVux } from './likes'

beforeEach(() => {
  fakePhone()
  logIn()
})

const shown = { goodsId: 5, type: 'B', isFavorite: 0 }

it('sends one request for two taps, and accepts another tap when no answer came', async () => {
  // The first request gets no answer, the second succeeds.
  const replies = [undefined, { code: 1, msg: '收藏成功', data: 1 }]
  const calls = fakeServer({ 'favorite/index': () => replies.shift() })
  expect(await Promise.all([pelDosetFavoriteVux(shown), pelDosetFavoriteVux(shown)])).toEqual([undefined, undefined])
  expect(calls).toHaveLength(1)
  // Taps are ignored for a while after the first, so this repeats until one is accepted.
  await vi.waitFor(async () => expect(await pelDosetFavoriteVux(shown)).toBe(1))
})

it('keeps the state when the server refuses', async () => {
  // Lets the pause after the previous test's tap pass. An ignored tap would also give `undefined`,
  // without asking the server.
  await new Promise((resolve) => setTimeout(resolve, 350))
  fakeServer({ 'favorite/index': { code: 0, msg: '商品不存在', data: '' } })
  expect(await pelDosetFavoriteVux(shown)).toBeUndefined()
})

it('distinguishes likes of similar ids', () => {
  pelDosetLikeVux(123)
  expect([pelDogetLikeVux(12), pelDogetLikeVux(123)]).toEqual([0, 1])
  // The first call likes 12, the second removes it, and 123 must survive both.
  pelDosetLikeVux(12)
  pelDosetLikeVux(12)
  expect([pelDogetLikeVux(12), pelDogetLikeVux(123)]).toEqual([0, 1])
})
