import { expect, it } from 'vitest'
import { allowed, type ValueQuestion } from './one-value'

it.each<[ValueQuestion['valueType'], string[], string[]]>([
  [
    'percent',
    ['0', '7', '100', '12.', '12.5', '99.99', '100.00'],
    ['00', '101', '1000', '12.555', '100.', '100.5', '-1'],
  ],
  ['specificSymbol', ['小鹿_8', 'a'], ['小 鹿', '小鹿!', '😀']],
  ['positiveInteger', ['0', '30', ''], ['3.5', '-1', 'a']],
  [undefined, ['任何 文字!'], []],
])('accepts valid texts as %s, and clears all others', (valueType, good, bad) => {
  expect(good.map((text) => allowed(text, { valueType }))).toEqual(good)
  expect(bad.map((text) => allowed(text, { valueType }))).toEqual(bad.map(() => ''))
})

it('puts a zero before a percentage that begins with a point', () => {
  expect(allowed('.5', { valueType: 'percent' })).toBe('0.5')
})
