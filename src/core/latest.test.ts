/*
 * Answers two overlapping calls in reverse order, to show that the older one resolves to
 * `undefined` even though its reply arrives last.
 */
import { expect, it } from 'vitest'
import { latest } from './latest'

it('answers only the last call, whichever reply comes first', async () => {
  const replies: Record<string, (reply: string) => void> = {}
  const ask = latest((tab: string) => new Promise<string>((resolve) => (replies[tab] = resolve)))
  const [first, second] = [ask('first'), ask('second')]
  replies.second('new')
  replies.first('old')
  expect(await Promise.all([first, second])).toEqual([undefined, 'new'])
})
