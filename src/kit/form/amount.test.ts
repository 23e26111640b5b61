import { expect, it } from 'vitest'
import { amountIn } from './amount'

it('takes of a typed amount what there is', () => {
  const typed = {
    '.': '0.',
    '.5': '0.5',
    '1.2.3': '1.23',
    '12.345': '12.34',
    '0012': '12',
    '12..5': '12.5',
    '7.': '7.',
    '1a2': '12',
    '0.50': '0.50',
    '0': '0',
  }
  expect(Object.keys(typed).map((text) => amountIn(text, 100.1))).toEqual(Object.values(typed))
  expect([amountIn('100.2', 100.1), amountIn('9'.repeat(30), '100.1')]).toEqual(['100.1', '100.1'])
})
