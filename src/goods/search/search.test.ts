/*
 * Drives the search against a fake server and compares the fields that reach goods_list. The first
 * two tests run a sequence on one search object, so every step builds on the state that the
 * earlier ones left. The last test reads the first platform from stored settings.
 */
import { beforeEach, expect, it } from 'vitest'
import { fakeServer } from '@/core/testing'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { firstPlatform } from './platforms'
import { useSearch } from './useSearch'

beforeEach(() => void fakePhone())

const goods = [{ goods_id: 1, title: '跑步鞋' }]

it('keeps the order and the filters for the next search, and resets them on another platform', () => {
  const calls = fakeServer({ goods_list: { code: 1, data: goods } })
  const search = useSearch({})
  // Each action stands beside the fields expected in the latest call. An empty object matches
  // whatever was sent last, so it marks a step that sends nothing.
  const steps: [() => void, object][] = [
    [
      () => search.find('【新款】跑步鞋包邮'),
      { apitype: 'tb', keywords: '新款跑步鞋', sort: 'pop', coupon: 'false', minprice: '0', maxprice: '999999' },
    ],
    [() => search.sortBy('price'), { sort: 'price_asc' }],
    [() => search.sortBy('price'), { sort: 'price_desc' }],
    [() => search.find('袜子'), { keywords: '袜子', sort: 'price_desc' }],
    [() => search.switchTo('pdd'), { apitype: 'pdd', keywords: '袜子', sort: 'pop' }],
    [() => void (search.filters.maxquan = 5), {}],
    [() => search.applyFilters(), { maxquan: '5', coupon: 'true' }],
    [() => search.clear(), {}],
    [() => search.sortBy('volume_desc'), { keywords: '袜子', sort: 'volume_desc', maxquan: '5' }],
    [() => search.switchTo('vip'), { apitype: 'vip', coupon: 'false' }],
    [() => search.switchTo('tb'), { apitype: 'tb', maxquan: '0', coupon: 'true' }],
  ]
  for (const [step, fields] of steps) {
    step()
    expect(calls.at(-1)?.fields ?? {}).toMatchObject(fields)
  }
  // Eleven steps, of which two, setting the filter and clearing the box, must not reach the
  // server.
  expect(calls).toHaveLength(9)
})

it('searches for a text once, unless there was no result or the text was typed again', async () => {
  let reply: object | undefined = { code: 0, data: '' }
  const calls = fakeServer({ goods_list: ({ page }) => (page === '1' ? reply : { code: 0, data: '' }) })
  const search = useSearch({})
  const submit = async () => {
    search.submit()
    // The second call comes before any reply and must not send the same search again.
    search.submit()
    await new Promise((resolve) => setTimeout(resolve, 10))
    // Empties the record for the next round. Later pages don't count, as the list may go on
    // loading by itself.
    return calls.splice(0).filter(({ fields }) => fields.page === '1').length
  }
  search.keywords = '跑步鞋'
  expect(await submit()).toBe(1)
  reply = undefined
  expect(await submit()).toBe(1)
  reply = { code: 1, data: goods }
  expect(await submit()).toBe(1)
  expect(await submit()).toBe(0)
  // No await is needed, since suggest() leaves the results view before it waits for suggestions.
  void search.suggest('跑步鞋')
  expect(await submit()).toBe(1)
})

it.each([
  ['jd', 'jd'],
  ['pdd', 'tb'],
  ['', 'jd'],
  [undefined, 'jd'],
  ['else', 'else'],
])('for the requested platform %j shows %s first', (asked, type) => {
  // An empty choice means the platform is switched off, so "pdd" falls back to "tb". "else" is not
  // in the list of platforms and is passed through.
  storage.set('setting', { base: { searchType2: 'jd', searchChoices: { taobao: 'taobao', jd: 'jd', pdd: '' } } })
  expect(firstPlatform(asked)).toBe(type)
})
