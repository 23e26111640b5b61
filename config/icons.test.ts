import { expect, it } from 'vitest'
import { iconFont } from './icons.mjs'

const icon = 'home-line'

it.each([
  ['a code that an icon of its table has', { home: { code: 'ec01', icon }, house: { code: 'ec01', icon } }],
  ["a code of another folder's", { home: { code: 'ec01', icon }, house: { code: 'eb05', icon } }],
])('refuses %s, and names a free one', async (_what, icons) => {
  const fault = 'src/accounts/icons.json: "house" needs a code of its own; ec02 is free'
  expect(() => iconFont({ 'src/accounts/icons.json': icons })).toThrow(fault)
})
