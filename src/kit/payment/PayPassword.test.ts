import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, h, nextTick, ref, type App } from 'vue'
import { fakeServer, logIn } from '@/core/testing'
import type { Plain } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import PayPassword from './PayPassword.vue'

const isShown = ref(true)
let events: string[]
let app: App
let screen: HTMLElement

beforeEach(() => {
  fakePhone()
  isShown.value = true
  events = []
  screen = document.createElement('div')
  app = createApp(() =>
    h(PayPassword, {
      isshow: isShown.value,
      info: { title: '提现', money: 100 },
      verifyname: 'withdraw',
      onToken: (token: string) => events.push(token),
      onSubmit: () => events.push('submit'),
      onAlert: (shown: false) => {
        isShown.value = shown
        events.push('closed')
      },
    }),
  )
  app.mount(screen)
})
afterEach(() => app.unmount())

const press = (...keys: string[]) => {
  for (const key of keys) [...screen.querySelectorAll('button')].find(({ textContent }) => textContent === key)!.click()
}
const settled = () => new Promise((done) => setTimeout(done))
const passed = { code: 1, data: { verifyToken: 't1' } }

/** A server that holds its replies back until the test releases them. */
function slowServer() {
  const waiting: ((reply: Plain) => void)[] = []
  const calls = fakeServer({ 'user/payValidation': () => new Promise((answer) => waiting.push(answer)) })
  return { calls, answer: (reply: Plain) => waiting.shift()!(reply) }
}

it('pays once for six right digits', async () => {
  const { calls, answer } = slowServer()
  press(...'123456', ...'789')
  answer(passed)
  await settled()
  expect(calls).toHaveLength(1)
  expect(calls[0].fields).toMatchObject({ payPassword: 'e10adc3949ba59abbe56e057f20f883e', verifyName: 'withdraw' })
  expect(events).toEqual(['t1', 'submit', 'closed'])
})

it('closes when somebody has logged in on another phone', async () => {
  logIn()
  fakeServer({ 'user/payValidation': { code: 401, msg: '请重新登录' } })
  press(...'123456')
  await settled()
  expect(events).toEqual(['closed'])
})

it('pays nothing once it was closed, and knows the reply of a later check from that of the first', async () => {
  const { answer } = slowServer()
  press(...'123456', '返回')
  expect(document.querySelector('.toast-hint')).toBeNull()
  isShown.value = true
  await nextTick()
  press(...'000000')
  answer(passed)
  await settled()
  expect(events).toEqual(['closed'])

  answer({ code: 0, msg: '支付密码错误' })
  await vi.waitFor(() => expect(screen.textContent).toContain('支付密码错误'))
  expect(screen.textContent).not.toContain('*')
  expect(events).toEqual(['closed'])
})
