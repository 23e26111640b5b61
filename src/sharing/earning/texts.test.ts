/*
 * Checks how the texts for sharing goods are put together: the bold heading, the copied plain text
 * and the code alone.
 */
import { expect, it } from 'vitest'
import { shallowRef } from 'vue'
import { useTexts, withHeading } from './texts'

// Each row holds a name, the facts, the title and the expected markup. In the last one the title
// isn't found, so the bold part stays empty.
it.each([
  ['a title in front', '鞋\n59元', '【包邮】鞋', '<strong>鞋</strong><br>59元'],
  ['what stands before the title', '【商品名称】：新款 鞋<br>59元', '鞋', '<strong>新款 鞋</strong><br>59元'],
  ['another title', '一双鞋', '袜', '<strong></strong>一双鞋'],
])('puts the title in bold: %s', (_, facts, title, markup) => {
  expect(withHeading(facts, title)).toBe(markup)
})

const reply = (text: string | string[]) => shallowRef({ text, images: '', lunbo: [] })

it('copies the shown text, or only the code', () => {
  // The third text is empty, so it gets no switch.
  const texts = useTexts(reply(['鞋 &amp; 袜&&&', '下载<br>', '', '【复制打开手机淘宝】：&euro;口令&euro;<br>']), 'tb')
  expect(texts.fullText).toBe('鞋 & 袜\n下载\n【复制打开手机淘宝】：€口令€')
  expect(texts.switches.map(({ name }) => name)).toEqual(['下载链接'])
  expect(texts.code).toBe('€口令€')
  texts.choose(1)
  expect(texts.fullText).toBe('鞋 & 袜\n【复制打开手机淘宝】：€口令€')
})
