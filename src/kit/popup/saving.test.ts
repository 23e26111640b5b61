import { expect, it } from 'vitest'
import { resultOf, isFinished, type Step } from './saving'

const saved = (index: number): Step => ({ index, msg: `保存中(${index + 1}/` })
const failed = (index: number): Step => ({ index, msg: `保存失败(${index}/` })
const loaded = (index: number): Step => ({ index, msg: `下载进度(${index}/` })

it.each<[string, Step[], length: number, isFinished: boolean, resultOf: string]>([
  ['all files', [saved(0), saved(1), saved(2)], 3, true, '保存完成!'],
  ['the last file before the first', [saved(2), saved(1)], 3, false, '保存完成,1张失败'],
  ['one failure', [saved(0), failed(1), saved(2)], 3, true, '保存完成,1张失败'],
  ['nothing but failures', [failed(0)], 1, true, '保存失败'],
  ["the sender's own words", [{ index: 0, okmsg: '合成完毕！' }], 1, true, '合成完毕！'],
  ['a video on its way', [loaded(3), loaded(98)], 100, false, '保存完成!'],
  ['a video in the album', [loaded(98), loaded(99)], 100, true, '保存完成!'],
  ['a video that got lost', [loaded(98), failed(99)], 100, true, '保存失败'],
])('%s', (_, steps, length, over, text) => {
  expect(isFinished(steps, length)).toBe(over)
  expect(resultOf(steps, length)).toBe(text)
})
