import { expect, it } from 'vitest'
import { fakeServer } from '@/core/testing'
import { fakePhone } from '@/engine/testing'
import { useGoodsSearch } from './useGoodsSearch'
import { useSuggestions } from './suggestions'

const settled = () => new Promise((resolve) => setTimeout(resolve, 10))

it('reverses the order of prices with each tap, and sorts goods within a price range as usual', () => {
  fakePhone()
  const calls = fakeServer({ 'mall_goods_list/index': { code: 1, data: [] } })
  const { search } = useGoodsSearch('o2o', '火锅', 701)
  const steps: [() => void, object][] = [
    [() => {}, { apitype: 'o2o', keywords: '火锅', storeId: '701', sort: 'pop', minprice: '' }],
    [() => search.sortBy('price'), { sort: 'price_asc' }],
    [() => search.sortBy('volume_desc'), { sort: 'volume_desc' }],
    [() => search.sortBy('price'), { sort: 'price_desc' }],
    [() => Object.assign(search.bounds, { minprice: 50 }), { sort: 'price_desc', minprice: '' }],
    [() => search.applyBounds(), { sort: 'pop', minprice: '50' }],
    [() => search.find('  '), { keywords: '火锅' }],
    [() => search.find('烧烤'), { keywords: '烧烤', sort: 'pop', minprice: '50' }],
  ]
  for (const [step, fields] of steps) {
    step()
    expect(calls.at(-1)!.fields).toMatchObject(fields)
  }
  expect(calls).toHaveLength(6)
})

it('removes the suggestions when the text is deleted', async () => {
  fakePhone()
  fakeServer({ 'mall_goods_list/suggest': ({ keywords }) => ({ code: 1, data: [`${keywords}券`] }) })
  const { words, suggest } = useSuggestions('mall')
  void suggest('茶')
  await suggest('茶叶')
  expect(words.value).toEqual(['茶叶券'])
  void suggest('茶')
  void suggest('')
  await settled()
  expect(words.value).toBeUndefined()
})
