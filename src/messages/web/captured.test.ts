/*
 * Checks which goods ids `goodsFinder` gets from addresses, using patterns put into the stored
 * setting.
 */
import { expect, it } from 'vitest'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { goodsFinder } from './captured'

const base = {
  regular: 'item\\.example/\\?a=1&amp;id=(\\d+)',
  suningregular: 'suning\\.example/(\\d+)/(\\d+)',
  vipregular: '(',
}

// The third id runs from the first "_" to the last "@", so `a_66_7@b@c` gives `66_7@b`.
it.each([
  ['tb', 'https://item.example/?a=1&id=55', [{ goods_id: '55' }]],
  ['suning', 'https://suning.example/70/123', [{ supplierid: '70', goods_id: '123' }]],
  ['tb', `https://s.example/?x=1${encodeURIComponent('&union_lens=id:a_66_7@b@c&pid=mm_1')}`, [{ goods_id: '66_7@b' }]],
  ['tb', 'https://s.example/100%', []],
  // The pattern for this platform is invalid, and the one for the others isn't used instead.
  ['vip', 'https://item.example/?a=1&id=55', []],
])('finds the goods of %s in %s', (type, address, goods) => {
  fakePhone()
  storage.set('setting', { base })
  expect(goodsFinder(type)(address)).toMatchObject(goods)
  // A finder keeps the pattern it was made with, so a second one is made after this change.
  storage.set('setting', { base: { regular: '' } })
  // Promotion links are left out, as their id is found without the operator's pattern.
  if (!address.includes('union_lens')) expect(goodsFinder(type)(address)).toEqual([])
})
