import { beforeEach, expect, test } from 'vitest'
import { siteUrl } from '@/core'
import { fakePhone } from '@/engine/testing'
import * as filters from './filters'

beforeEach(() => void fakePhone())

test.each([
  ['priceFormat', [''], ''],
  ['priceFormat', ['面议'], '面议'],
  ['priceFormat', [0], '0'],
  ['priceFormat', ['12.30'], '12.3'],
  ['priceFormat', [-3.456], '-3.46'],
  ['priceFormat', [9999.999], '10000'],
  ['priceFormat', [10000], '1万'],
  ['priceFormat', [123456], '12.35万'],
  ['priceFormat', [99999999], '10000万'],
  ['priceFormat', [1.5e8], '1.5亿'],
  ['volumeFormat', [''], '0'],
  ['volumeFormat', [null], '0'],
  ['volumeFormat', ['热卖'], '热卖'],
  ['volumeFormat', [9999], '9999'],
  ['volumeFormat', [10000], '1.0万'],
  ['volumeFormat', [1e8], '1.0亿'],
  ['pelDofomatFloatVux', [9999.999], '10000.00'],
  ['pelDofomatFloatVux', [12345.678, 1], '1.2万'],
  ['commissionFormat', [''], ''],
  ['commissionFormat', ['x'], 'x'],
  ['commissionFormat', ['12.50'], '12.5'],
  ['commissionFormat', [99.999], '100'],
  ['commissionFormat', [150.4], '150'],
  ['commissionFormat', [12345], '1万'],
  ['zheFormat', [50, '100'], '5.0'],
  ['maskedNumber', [13800001234], '138****1234'],
  ['maskedName', ['林一舟'], '林***舟'],
  ['maskedName', ['鹿'], '鹿'],
  ['FilterSymbol', ['a\\b\\\\c'], 'abc'],
  ['FilterSymbol', [undefined], ''],
  ['HTMLDecode', ['<b onclick="x()">3 &lt; 5</b><img src=x onerror=alert(1)>'], '3 < 5'],
  ['settime', [3661], '01:01:01'],
  ['settime', ['3661.9', '1'], '00:01:01:01'],
  ['settime', [90000], '01:00:00'],
  ['settime', [-5], '00:00:00'],
  ['settime', ['soon'], '00:00:00'],
  ['shopTypeImg', ['C', '2'], '/image/icon/tb-square.png'],
  ['shopTypeImg', ['?'], ''],
  ['shoptypeText', ['W'], '唯品会'],
] as [keyof typeof filters, unknown[], string][])('%s(%j) is %j', (name, values, text) => {
  expect((filters[name] as (...values: unknown[]) => string)(...values)).toBe(text)
})

test('a picture address is completed, and those of Taobao and Tmall get their size', () => {
  const { ImgPathFormat } = filters
  expect(ImgPathFormat('')).toBe('')
  expect(ImgPathFormat('//img.example/a.jpg?a=1&amp;b=2', 'C')).toBe('http://img.example/a.jpg?a=1&b=2_310x310.jpg')
  expect(ImgPathFormat('pic/metadata/a.png', 'J')).toBe(`${siteUrl()}pic/metadata/a.png`)
  expect(ImgPathFormat('img.example/a.png')).toBe('http://img.example/a.png')
})

test('a date comes from Unix seconds, its format as a number or a text', () => {
  const seconds = new Date(2024, 2, 5, 8, 7, 9).getTime() / 1000
  expect(filters.formatDateTime(seconds)).toBe('2024-03-05 08:07:09')
  expect(filters.formatDateTime(String(seconds), '5')).toBe('2024.03.05 08:07')
})
