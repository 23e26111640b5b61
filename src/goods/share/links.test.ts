/*
 * Pins down where each pattern ends a link, including the spaces and words that the JD pattern
 * swallows.
 */
import { expect, it } from 'vitest'
import { replaceLinks } from './links'

/**
 * "$&" would insert the matched link if the replacement were given as a string.
 */
const own = 'https://a.example/$&'

it.each([
  ['C', '看 https://m.example/i.htm?id=1&a=b 便宜', `看 ${own} 便宜`],
  ['C', 'http://m.example/1，http://m.example/2', `${own}，${own}`],
  ['C', 'http://m.example/a%20b', `${own}%20b`],
  ['J', '看 HTTPS://item.example.com/1.html 便宜', `看 ${own}便宜`],
  ['J', 'https://item.example.com/1.html new cup 便宜', `${own}便宜`],
  ['J', 'https://item.example.com/1.html\nnew cup', `${own}\nnew cup`],
])('%s: %s', (shopType, text, converted) => {
  expect(replaceLinks(text, own, shopType)).toBe(converted)
})
