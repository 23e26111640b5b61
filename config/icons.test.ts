import { expect, it } from 'vitest'
import * as icons from '@icons'
import table from './icons.json'

it('lets every icon be imported by its name', () => {
  // `delete` and `so-so` could stand in the table, but would be undefined.
  expect(Object.keys(table).filter((name) => !(name in icons))).toEqual([])
})
