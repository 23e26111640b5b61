import { expect, it } from 'vitest'
import { fakePhone } from '@/engine/testing'
import { confirm, offer } from './confirm'
import { openMomentsHint } from './layers'

it.each([
  ['an answer without data', (phone: ReturnType<typeof fakePhone>) => phone.answer('yes'), true],
  ['an answer with any data', (phone: ReturnType<typeof fakePhone>) => phone.answer('yesMallOrderDele', 0), true],
  ['a popup that is closed', (phone: ReturnType<typeof fakePhone>) => phone.answer(), false],
])('takes %s as %s', async (_, end, isYes) => {
  const phone = fakePhone()
  for (const ask of [confirm, offer]) {
    const answer = ask({ content: '确认取消订单' })
    end(phone)
    expect(await answer).toBe(isYes)
  }
})

it('says when WeChat is missing', async () => {
  const phone = fakePhone()
  phone.device.apps.open = async () => ({ ok: false, msg: 'Application not installed' })
  const hint = openMomentsHint()
  phone.answer('yes')
  await hint
  expect(phone.toasts).toEqual(['未安装微信客户端'])
})
