import { beforeEach, expect, test } from 'vitest'
import { createApp } from 'vue'
import { fakePhone } from '@/engine/testing'
import { earnings } from '../goods-list'
import MallList from './MallList.vue'
import { distanceText, earningBadges, scoreText, cardTexts, type ListedMallGoods, type Store } from './records'

let phone: ReturnType<typeof fakePhone>
beforeEach(() => (phone = fakePhone()))

function draw(liststyle: string, record: ListedMallGoods | Store, more = {}) {
  const root = document.createElement('main')
  createApp(MallList, { list: [record], liststyle: { liststyle }, ...more }).mount(root)
  return root
}

test('distances, scores and delivery fees are written as people say them', () => {
  expect([523.4, 999.6, 1000, 1499, 1500, 0, undefined].map(distanceText)).toEqual([
    '523m',
    '1000m',
    '1km',
    '1km',
    '2km',
    '',
    '',
  ])
  expect([0.8, 1, undefined, 4.6].map(scoreText)).toEqual(['1.0', '1.0', '1.0', '4.6'])
  expect(cardTexts.postage({ is_postage: 0, postage: '1.00' })).toBe('配送费:1元')
  expect(cardTexts.postage({ is_postage: 1, postage: '1.00' })).toBe('')
  expect(cardTexts.postage({ postage: '1.00' })).toBe('')
})

test('a card tells two earnings only where both are some', () => {
  const badges = (commission: number, next?: number, isNarrow?: boolean) =>
    earningBadges({ commission, commission_sub: next === undefined ? [] : [next] }, earnings(), isNarrow)
  expect(badges(2, 0)).toEqual(['预估赚 ￥2'])
  expect(badges(0, 3)).toEqual([])
  expect(badges(1234.56, 2345.5, true)).toEqual(['预估赚 ￥1235', '升级赚 ￥2346'])
  expect(badges(1234.56, undefined, true)).toEqual(['预估赚 ￥1234.56'])
})

test('tags and stars follow the goods', () => {
  const goods = { title: 'x', price: '20', discount_price: 18, score: 4.6 }
  const card = draw('o2oGoods', goods)
  expect([...card.querySelectorAll('.tag')].map((tag) => tag.textContent)).toEqual(['折扣', '推荐'])
  expect(card.querySelectorAll('.lit')).toHaveLength(4)
  expect(draw('o2oGoods', { ...goods, price: '18.0', score: 0.8 }).querySelectorAll('.tag, .lit')).toHaveLength(2)
})

test('a tap on goods of a shop opens those goods and not the shop', () => {
  const list = Array.from({ length: 5 }, (_, id) => ({ id: id + 1, title: 'goods' }))
  const card = draw('o2oStore', { id: 3, shop_name: 'shop', list })
  const goods = card.querySelectorAll<HTMLElement>('.first-goods > *')
  expect(goods).toHaveLength(3)
  goods[1].click()
  // Only users who are logged in can open them.
  expect(phone.opened).toMatchObject([{ name: 'login' }])
  card.querySelector('header')!.click()
  expect(phone.opened.at(-1)).toMatchObject({ name: 'o2o-shop', pageParam: { store_id: 3 } })
})

test('another city loads the page of the shops nearby anew', () => {
  fakePhone({ window: 'o2o' })
  const changes: string[] = []
  draw('mallOne', {}, { cityChange: () => changes.push('changed') })
  phone.tell('city', '')
  phone.tell('city', '杭州')
  expect(changes).toHaveLength(1)
})
