/*
 * Runs `goLive` for a logged-in user against a faked server and phone, and checks where the user
 * ends up. The first table covers the states that lead straight to a page or a toast, the second
 * the one state in which a popup asks first.
 */
import { expect, it } from 'vitest'
import { fakeServer, logIn } from './testing'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { goLive } from './going-live'

const merchant = { ismerchant: 1, mallStoreId: '601' }

it.each([
  ['an applicant', {}, { anchor_type: 0, ispass: 1, manage: 1 }, 'apply-result'],
  ['anybody else', {}, { anchor_type: 0, ispass: 0, manage: 1 }, 'apply-personage-live'],
  ['a merchant', merchant, { anchor_type: 0, ispass: 0, manage: 2 }, 'apply-merchant-live'],
  ['one whose shop is closed', merchant, { anchor_type: 0, ispass: 0, manage: 1 }, '店铺状态异常'],
  ['one without a shop', { ismerchant: 1 }, { anchor_type: 0, ispass: 0, manage: 2 }, '目前暂无店铺'],
  ['an anchor', {}, { anchor_type: 1, ispass: 1, manage: 1 }, 'videolive-mycenter'],
  ['an anchor of a shop', merchant, { anchor_type: 2, ispass: 1, manage: 2 }, 'videolive-mycenter'],
])('leads %s to where they can go on air, or says why not', async (_, user, data, target) => {
  const phone = fakePhone()
  logIn()
  for (const [key, value] of Object.entries(user)) storage.set(key, value)
  fakeServer({ 'anchor_apply/transition': { code: 1, data } })
  await goLive()
  // Pages and toasts are compared as one list, so a second page or an additional toast would fail
  // the test too.
  expect([...phone.opened.map(({ name }) => name), ...phone.toasts]).toEqual([target])
  // The answer's `anchor_type` is stored before the branches, so it is there even when the user is
  // turned away with a toast.
  expect(storage.get('anchor_type')).toBe(data.anchor_type)
})

it.each([
  ['yes', 'apply-merchant-live'],
  ['no', 'videolive-mycenter'],
])('asks an anchor who has opened a shop since whether to sell for it: %s', async (answer, target) => {
  const phone = fakePhone()
  logIn()
  for (const [key, value] of Object.entries(merchant)) storage.set(key, value)
  fakeServer({ 'anchor_apply/transition': { code: 1, data: { anchor_type: 1, ispass: 1, manage: 2 } } })
  // Not awaited yet: `goLive` waits for the popup, which has to be open before it can be answered.
  const done = goLive()
  await expect.poll(() => phone.opened.length).toBe(1)
  if (answer === 'yes') phone.answer('isChangeAnchorType')
  else phone.answer()
  await done
  expect(phone.opened.at(-1)!.name).toBe(target)
})
