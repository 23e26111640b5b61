import { beforeEach, describe, expect, test } from 'vitest'
import { createApp, nextTick, reactive } from 'vue'
import type { GoodsRecord } from '@/core'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import GoodsList from './GoodsList.vue'
import type { ListStyle } from './list-style'

beforeEach(() => void fakePhone())

const goods = (count: number, fields: GoodsRecord = {}): GoodsRecord[] =>
  Array.from({ length: count }, (_, at) => ({ goods_id: at + 1, title: `goods ${at}`, shop_type: 'C', ...fields }))

function draw(list: GoodsRecord[], liststyle: ListStyle) {
  const root = document.createElement('main')
  createApp(GoodsList, { list, liststyle: { liststyle: 'one', ...liststyle } }).mount(root)
  return root
}

/** The cells of a list: titles of goods, and "advert" for an advert. */
const cells = (root: Element) =>
  [...root.querySelectorAll('.goods-card h3, .goods-advert')].map((cell) => cell.textContent!.trim() || 'advert')

test.each([
  [15, '￥15'],
  [12, undefined],
  [8, undefined],
  [0, undefined],
  ['', undefined],
  [undefined, undefined],
])('strikes a former price of %s out only beside a lower one', (price, struck) => {
  for (const liststyle of ['one', 'five']) {
    const root = draw(goods(1, { price, discount_price: 12 }), { liststyle })
    expect(root.querySelector('s')?.textContent).toBe(struck)
    if (liststyle === 'five') expect(root.textContent).toContain('淘宝')
  }
})

describe('adverts', () => {
  const advert = { imgurl: '/a.png', route: { url: 'goods/search' } }
  const style = {
    isheng: 1,
    adswitch: '1',
    adgoods: '4',
    adinfo: { 1: { list: [advert, { ...advert, iosswitch: 1 }] } },
  }

  test('stand in place of goods and keep their places when the list grows', async () => {
    const list = reactive(goods(6))
    const root = draw(list, style)
    expect(cells(root)).toEqual(['goods 0', 'goods 1', 'goods 2', 'goods 3', 'advert', 'goods 5'])
    list.push(...goods(15))
    await nextTick()
    expect(cells(root).flatMap((cell, at) => (cell === 'advert' ? at : []))).toEqual([4, 9])
  })

  test.each<[string, ListStyle, number[]]>([
    ['switched off', { ...style, adswitch: '0' }, []],
    ['no distance', { ...style, adgoods: undefined }, []],
    ['no distance between them', { ...style, adgoods: '' }, [0, 1]],
    ['none for lists of two in a row', { ...style, isheng: 0 }, []],
  ])('%s', (_, style, places) => {
    expect(cells(draw(goods(12), style)).flatMap((cell, at) => (cell === 'advert' ? at : []))).toEqual(places)
  })

  test('one that reviewers must not see leaves no gap', () => {
    storage.set('isIosShen', 1)
    expect(cells(draw(goods(11), style)).filter((cell) => cell === 'advert')).toHaveLength(1)
    expect(cells(draw(goods(11), style))).toHaveLength(10)
  })
})

describe('earnings', () => {
  const card = { commission: 0.5, commission_sub: [2.24, '金牌'] }
  const badges = (liststyle: string, fields: GoodsRecord = card) =>
    [...draw(goods(1, fields), { liststyle }).querySelectorAll('.earn')].map((badge) => badge.textContent)

  test('are told in the words of the settings and of the layout', () => {
    expect(badges('one')).toEqual(['预估赚￥0.5', '升级赚￥2.24'])
    expect(badges('three')).toEqual(['预估赚￥0.5'])
    storage.set('setting', { base: { estimated_economize: '返' } })
    expect(badges('six')).toEqual(['返0.5元'])
    expect(badges('five', { commission: 12345 })).toEqual(['返￥1万'])
    expect(badges('one', { commission: 0, commission_sub: [] })).toEqual([])
  })

  test.each([
    ['setting', { base: { goodsRebate: 0 } }],
    ['isIosShen', 1],
    ['isAndroidShen', '1'],
  ])('are hidden by %s', (key, value) => {
    storage.set(key, value)
    expect(badges('one')).toEqual([])
  })
})

test('an unknown layout draws nothing', () => {
  expect(cells(draw(goods(3), { liststyle: 'twelve' }))).toEqual([])
})
