import { expect, it } from 'vitest'
import { plainText } from './plain-text'

it('reads markup as plain text, with or without its lines', () => {
  const html = '<div>鞋 &amp; 袜<br/>￥9</div><b>好</b>'
  expect(plainText(html)).toBe('鞋 & 袜￥9好')
  expect(plainText(html, { keepLines: true })).toBe('鞋 & 袜\n￥9\n好')
})
