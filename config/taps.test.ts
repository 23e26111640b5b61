/*
 * Compiles small templates with `tapsAreLinks` and looks for the added attributes in the generated
 * code.
 */
import { expect, it } from 'vitest'
import { compileTemplate } from 'vue/compiler-sfc'
import { tapsAreLinks } from './taps.ts'

it.each([
  ['<article data-tap />', true],
  ['<article />', false],
  ['<button data-tap />', false],
  ['<GoodsRow data-tap />', true],
])('makes a link of what leads somewhere and is no button: %s', (source, isLink) => {
  const compilerOptions = { nodeTransforms: [tapsAreLinks] }
  const { code } = compileTemplate({ source, filename: 'Card.vue', id: 'card', compilerOptions })
  expect(code.includes('role: "link"')).toBe(isLink)
  expect(code.includes('tabindex: "0"')).toBe(isLink)
})

it('makes no list of links', () => {
  const compilerOptions = { nodeTransforms: [tapsAreLinks] }
  // The compiler transforms a list before its children, so the entry with `v-for` is still a plain
  // element when the list looks for its `data-tap`.
  const source = '<ul><li v-for="shop in shops" data-tap /></ul>'
  const { code } = compileTemplate({ source, filename: 'Shops.vue', id: 'shops', compilerOptions })
  expect(code).toContain('role: "none"')
})
