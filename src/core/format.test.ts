import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import {
  fromCents,
  pelDocheckInputVux,
  pelDofomatFloatVux,
  pelDoformatDateTimeVux,
  pelDogetQueryVariableVux,
  pelDohtmldecodeVux,
  pelDohumandateVux,
  pelDoisInArrayVux,
  pelDoisNullVux,
  pelDopriceFormatVux,
  pelDorandomNumVux,
  pelDosetImgFormatVux,
  pelDotrimVux,
  pelDouReplaceVux,
  toCents,
} from './format'

const hour = 3600
const day = 24 * hour

describe('the test for no value', () => {
  it.for([undefined, null, '', 'null', 'undefined', '0', '[]', 0, false, [], [''], [null], [[]], {}])(
    'takes %j for none',
    (value) => expect(pelDoisNullVux(value)).toBe(true),
  )
  it.for([' ', '00', '0.0', 'false', true, NaN, [0], { a: 1 }])('takes %j for one', (value) =>
    expect(pelDoisNullVux(value)).toBe(false),
  )
})

describe('times', () => {
  const moment = new Date(2024, 2, 5, 8, 7, 9)
  const now = moment.getTime() / 1000

  beforeEach(() => void vi.useFakeTimers({ now: moment }))
  afterEach(() => void vi.useRealTimers())

  it.each([
    [undefined, '2024-03-05 08:07:09'],
    [1, '03-05 08:07:09'],
    ['2', '03-05 08:07'],
    [3, '2024-03-05'],
    [4, '2024.03.05'],
    [5, '2024.03.05 08:07'],
    [6, '08:07:09'],
    [7, '08:07'],
    [99, '2024-03-05 08:07:09'],
  ])('format %s reads %s', (format, text) => expect(pelDoformatDateTimeVux(moment, format)).toBe(text))

  it.each([
    [60, '60秒前'],
    [61, '1分钟前'],
    [hour, '60分钟前'],
    [hour + 1, '1小时前'],
    [day, '24小时前'],
    [day + 1, '1天前'],
    [3 * day, '3天前'],
    [3 * day + 1, '03-02 08:07'],
  ])('%s seconds ago reads %s', (ago, text) => expect(pelDohumandateVux(now - ago, 2)).toBe(text))
})

describe('numbers', () => {
  it.each([
    [9999.999, '10000.00'],
    [10000, '1.00万'],
    [12345.678, '1.23万'],
    [-20000, '-20000.00'],
  ])('writes %s as %s', (number, text) => expect(pelDofomatFloatVux(number)).toBe(text))

  it.each([
    [0.05, '0.05'],
    [0.1, '0.1'],
    [12, '12.0'],
    [25000, '2.50万'],
  ])('writes %s in short as %s', (number, text) => expect(pelDopriceFormatVux(number)).toBe(text))

  it('adds money without losing a cent', () => {
    const sum = ['0.1', '0.2', 1.01, undefined].reduce<number>((cents, yuan) => cents + toCents(yuan), 0)
    expect(fromCents(sum)).toBe('1.31')
  })

  it('draws random numbers with both ends included', () => {
    const drawn = new Set(Array.from({ length: 200 }, () => pelDorandomNumVux(0, 2)))
    expect([...drawn].sort()).toEqual([0, 1, 2])
    expect(pelDorandomNumVux(1)).toBe(1)
  })
})

describe('inputs', () => {
  it.each([
    [1, 'a-B 1', 'aB1'],
    [2, '0012元', 12],
    [2, '元', ''],
    [3, '小鹿_1 !', '小鹿_1'],
    [4, '012.345', '012.34'],
    [4, '012', 12],
    [4, '1..2.3', '1.23'],
    [4, '', ''],
    [9, ' x ', ' x '],
  ])('filter %s makes %j of %j', (type, value, result) => expect(pelDocheckInputVux(type, value)).toBe(result))
})

it('decodes each entity once, so that tags meant as text stay text', () => {
  expect(pelDohtmldecodeVux('&LT;b&gt;&quot;A &amp; B&quot;&#39;')).toBe(`<b>"A & B"'`)
  expect(pelDohtmldecodeVux('&amp;lt;script&amp;gt;')).toBe('&lt;script&gt;')
})

it.each([
  ['//img.example/a.png', 'http://img.example/a.png'],
  ['https://img.example/data/a.png', 'https://img.example/data/a.png'],
  ['pic/metadata/a.png', `${location.origin}/pic/metadata/a.png`],
  ['pic/a.png', 'http://pic/a.png'],
])('completes the picture address %s', (address, complete) => expect(pelDosetImgFormatVux(address)).toBe(complete))

it.each([
  ['https://a.example/?x=1&code=ABC=D', 'ABC'],
  ['code=ABC', 'ABC'],
  ['https://a.example/?from=https://b.example/?x=1&code=ABC', 'ABC'],
  ['https://a.example/?xcode=ABC', undefined],
])('finds the code in %s', (link, code) => expect(pelDogetQueryVariableVux(link, 'code')).toBe(code))

it('treats texts as the server writes them', () => {
  expect(pelDotrimVux(' \t\u3000杭州市\n')).toBe('\u3000杭州市')
  expect(pelDoisInArrayVux(['1', '21'], 1)).toBe(true)
  expect(pelDoisInArrayVux(['11', '21'], 1)).toBe(false)
  expect(pelDouReplaceVux('`a`&&&b&amp;&amp;&amp;c')).toBe('a<br>b<br>c')
})
