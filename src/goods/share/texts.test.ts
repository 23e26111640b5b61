/*
 * Reads server blocks into parts and joins them again, with different optional parts switched on.
 */
import { expect, it } from 'vitest'
import { readTexts, shareText, type Extra } from './texts'

/**
 * In the server's order: earnings come fifth here but second in the joined text, and the first
 * comment is empty.
 */
const blocks = ['鞋 &amp; 袜\n<br>59元<br>', '邀请<br>', '链接<br>', '￥口令￥&&&', '返9元<br>', '', '评论二']
const all: Extra[] = ['goodsSharelink', 'goodsShareInvite', 'goodsShareintro', 'goodsSharecommission']

it.each<[string, string | string[], Extra[], string]>([
  ['facts and code at first', blocks, [], '鞋 & 袜\n\n59元\n￥口令￥\n'],
  ['everything in its own order', blocks, all, '鞋 & 袜\n\n59元\n返9元\n邀请\n链接\n￥口令￥\n轻便'],
  ['a reply with a single text', '一双鞋', all, '一双鞋轻便'],
])('joins the parts of a text: %s', (_, text, chosen, whole) => {
  const texts = readTexts(text, '轻便')
  expect(shareText(texts, (extra) => chosen.includes(extra))).toBe(whole)
})
