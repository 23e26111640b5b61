import { expect, it } from 'vitest'
import { useReport } from './useReport'

it('always marks the period whose figures are shown', async () => {
  const replies = new Map<string, (figures?: string) => void>()
  const load = (period: string) => new Promise<string | undefined>((resolve) => replies.set(period, resolve))
  const { choice, figures, choose } = useReport<string, string>('today', load)
  const state = () => [choice.value, figures.value]

  const calls = [choose('today'), choose('month'), choose('yesterday')]
  replies.get('yesterday')!('of yesterday')
  replies.get('today')!('of today')
  replies.get('month')!()
  await Promise.all(calls)
  expect(state()).toEqual(['yesterday', 'of yesterday'])

  const lost = choose('month')
  expect(state()).toEqual(['month', 'of yesterday'])
  replies.get('month')!()
  await lost
  expect(state()).toEqual(['yesterday', 'of yesterday'])
})
