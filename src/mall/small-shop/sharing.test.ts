/*
 * Checks the mini program paths of shared cards, which depend on the stored user id and code.
 */
import { expect, it } from 'vitest'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { pathOf, type ShopShareParam } from './sharing'

const goods: ShopShareParam = { type: 'goods', apitype: 'o2o', goodsid: 7, myshop: 1, isMyShopShang: true }

// `shareuid` is filled only if small shops exist and the goods are in the user's own. Otherwise it
// stays in the path without a value, and the code is still sent.
it.each<[string, ShopShareParam, string]>([
  ['the shop', {}, 'store/myshop?shopid=10004'],
  ['goods of the shop', goods, 'goods/o2o_detail?id=7&shareuid=10004&code=ABC'],
  ['other goods', { ...goods, isMyShopShang: false }, 'goods/o2o_detail?id=7&shareuid=&code=ABC'],
  ['goods while there are no shops', { ...goods, myshop: 0 }, 'goods/o2o_detail?id=7&shareuid=&code=ABC'],
])('builds the path for sharing %s', (_, param, path) => {
  fakePhone()
  storage.set('uid', 10004)
  storage.set('code', 'ABC')
  expect(pathOf(param)).toBe(`/pages/page/${path}`)
})
