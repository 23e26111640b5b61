import { expect, it } from 'vitest'
import * as icons from '@icons'
import table from './icons.json'

it('lets every icon be imported by its name', () => {
  // Names such as `delete` and `so-so` can't be exported, and would be `undefined`.
  expect(Object.keys(table).filter((name) => !(name in icons))).toEqual([])
})
