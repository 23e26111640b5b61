import { expect, it, vi } from 'vitest'
import { fakeServer } from '@/core/testing'
import { fakePhone } from '@/engine/testing'
import { useReport } from './useReport'

it('always has the chosen period and its figures together', async () => {
  const phone = fakePhone()
  const replies = new Map<string, (reply?: object) => void>()
  const of = (data: string) => ({ code: 1, msg: '', data })
  fakeServer({ report: ({ period }) => new Promise<object | undefined>((resolve) => replies.set(period, resolve)) })
  const { choice, figures, choose } = useReport<string, string>('today', 'report', (period) => ({ period }))
  const state = () => [choice.value, figures.value]

  const calls = [choose('today'), choose('month'), choose('yesterday')]
  await vi.waitFor(() => expect(replies.size).toBe(3))
  replies.get('yesterday')!(of('of yesterday'))
  replies.get('today')!(of('of today'))
  replies.get('month')!()
  await Promise.all(calls)
  expect(state()).toEqual(['yesterday', 'of yesterday'])

  replies.clear()
  const lost = choose('month')
  expect(state()).toEqual(['month', 'of yesterday'])
  await vi.waitFor(() => expect(replies.size).toBe(1))
  replies.get('month')!()
  await lost
  expect([...state(), ...phone.toasts]).toEqual(['yesterday', 'of yesterday', '网络不给力，请稍后重试'])
})
