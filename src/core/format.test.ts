/*
 * Checks the exact texts and values that the helpers in `format` return, with the edges of each
 * rule as cases. The tests of times share a faked clock that is set to one moment before each of
 * them and released afterwards.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import {
  fromCents,
  pelDoformatDateTimeVux,
  pelDogetQueryVariableVux,
  pelDohtmldecodeVux,
  pelDohumandateVux,
  pelDoisNullVux,
  pelDosetImgFormatVux,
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
  // Texts must match the list of empty texts exactly, so '00' is a value. `[0]` joins to '0' and
  // counts as set, while `[[]]` above joins to an empty text.
  it.for([' ', '00', '0.0', 'false', true, NaN, [0], { a: 1 }])('takes %j for one', (value) =>
    expect(pelDoisNullVux(value)).toBe(false),
  )
})

describe('times', () => {
  // Built from local parts and formatted with local getters, so the expected texts don't depend on
  // the machine's time zone.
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
    [8, '2024-03-5'],
    [9, '2024-03-5 8:7:9'],
    [10, '2024-03-05-8:7:9'],
    [99, '2024-03-05 08:07:09'],
  ])('format %s reads %s', (format, text) => expect(pelDoformatDateTimeVux(moment, format)).toBe(text))

  // A larger unit starts only after its span has passed: 3600 seconds are still 60 minutes, 3601
  // are 1 hour.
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

it('adds money without losing a cent', () => {
  // In cents this is 10 + 20 + 101 + 0 = 131; a missing amount counts as 0.
  const sum = ['0.1', '0.2', 1.01, undefined].reduce<number>((cents, yuan) => cents + toCents(yuan), 0)
  expect(fromCents(sum)).toBe('1.31')
})

it('decodes each entity once, so that tags meant as text stay text', () => {
  expect(pelDohtmldecodeVux('&LT;b&gt;&quot;A &amp; B&quot;&#39;')).toBe(`<b>"A & B"'`)
  expect(pelDohtmldecodeVux('&amp;lt;script&amp;gt;')).toBe('&lt;script&gt;')
})

// The scheme is checked first, so a complete address with "data" in it stays as it is. Otherwise
// "data" may stand anywhere in the path, even inside "metadata".
it.each([
  ['//img.example/a.png', 'http://img.example/a.png'],
  ['https://img.example/data/a.png', 'https://img.example/data/a.png'],
  ['pic/metadata/a.png', `${location.origin}/pic/metadata/a.png`],
  ['pic/a.png', 'http://pic/a.png'],
])('completes the picture address %s', (address, complete) => expect(pelDosetImgFormatVux(address)).toBe(complete))

// The query begins after the first question mark, or at the start of a text without one. The name
// must match as a whole.
it.each([
  ['https://a.example/?x=1&code=ABC=D', 'ABC'],
  ['code=ABC', 'ABC'],
  ['https://a.example/?from=https://b.example/?x=1&code=ABC', 'ABC'],
  ['https://a.example/?xcode=ABC', undefined],
])('finds the code in %s', (link, code) => expect(pelDogetQueryVariableVux(link, 'code')).toBe(code))

it('breaks the lines of a share text where the server marks it', () => {
  expect(pelDouReplaceVux('`a`&&&b&amp;&amp;&amp;c')).toBe('a<br>b<br>c')
})
