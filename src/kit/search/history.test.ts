import { expect, it } from 'vitest'
import { textStore } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { useSearchHistory } from './history'

it('remembers each word once, the newest first, and so many at most', () => {
  fakePhone()
  textStore.set('__search__', 'damaged')
  const history = useSearchHistory('__search__')
  const elsewhere = useSearchHistory('__search__')
  for (const word of ['鞋', '袜', '  ', '鞋']) history.save(word)
  elsewhere.save('帽')
  history.save('袜')
  expect(history.words).toEqual(['袜', '帽', '鞋'])

  for (let i = 1; i <= 19; i++) history.save(`第${i}个`)
  expect(useSearchHistory('__search__').words).toEqual(history.words)
  expect([history.words.length, history.words.at(-1)]).toEqual([20, '袜'])

  history.clear()
  expect([history.words, useSearchHistory('__search__').words]).toEqual([[], []])
})
