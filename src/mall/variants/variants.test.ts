import { expect, it } from 'vitest'
import { inWords, variantOf } from './variants'

const groups = [
  ['颜色', '红', '蓝'],
  ['尺码', 'M', 'L'],
]
const variants = [
  { attr: ['红', 'M'], price: '88.50', stock: 3 },
  { attr: ['蓝', 'L'], price: '90.00', stock: 0 },
]

it.each([
  [['红', 'M'], '88.50'],
  [['蓝', 'M'], undefined],
  [['', 'M'], undefined],
  [[], undefined],
])('finds a variant for %j only if every group has a value that fits', (chosen, price) => {
  expect(variantOf(variants, chosen)?.price).toBe(price)
})

it.each([
  ['with its groups in the order of the taps', ['红', 'L'], [1, 0], '尺码:L;颜色:红;'],
  ['with groups that were chosen earlier', ['红', 'L'], [1], '尺码:L;颜色:红;'],
  ['without groups that have no value yet', ['', 'L'], [1], '尺码:L;'],
  ['that the user has confirmed without a tap', ['红', 'L'], [], '颜色:红;尺码:L;'],
])('writes a choice as a text, %s', (_, chosen, tapped, words) => {
  expect(inWords(groups, chosen, tapped)).toBe(words)
})
