/*
 * Mounts `SpecialList` with one kind of card at a time and checks the notes, rank flags, buttons
 * and taps that come out. `draw` returns a root that is never attached to the document, so the
 * tests query and click inside it. `goods` supplies a full record of which a test overrides only
 * the fields it is about. What a tap opens is read from `phone.opened`, which starts anew with the
 * fake phone of each test.
 */
import { beforeEach, expect, test } from 'vitest'
import { createApp } from 'vue'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import type { SaleGoods, SaleState, SpecialRecord } from './records'
import SpecialList from './SpecialList.vue'

let phone: ReturnType<typeof fakePhone>
beforeEach(() => (phone = fakePhone()))

function draw(special: string, list: SpecialRecord[], species?: SaleState) {
  const root = document.createElement('main')
  createApp(SpecialList, { special, list, species }).mount(root)
  return root
}

const goods = (fields: SaleGoods = {}): SaleGoods => ({
  goods_id: 1,
  title: 'a cup',
  shop_type: 'C',
  price: 20,
  discount_price: 12,
  coupon_price: 8,
  commission: '1.50',
  commission_sub: ['2.40'],
  volume: 12345,
  ...fields,
})

/**
 * Collects the notes in the order of the page. The price to pay and the label 券后 aren't among the
 * selected elements, so the expected lists leave them out.
 */
const notes = (root: Element) =>
  [...root.querySelectorAll('p > :is(.earn, .amount, .sold, .coupon-badge, s)')].map((note) => note.textContent!.trim())

// Zero counts differently from note to note. A commission of '0' hides `estimate`, but
// `anyEstimate` shows ￥0, because `hasValue` rejects the number 0 and not the text '0'. A volume
// of 0 hides `grabbedIfKnown` in couponlive, while `grabbed` in featuredgoods shows 已抢0件. The
// platform letter S isn't among the named ones, so its former price stands alone as ￥20.
test.each<[string, SaleGoods, string[]]>([
  ['hotsale', {}, ['预估收益￥1.5', '8元券', '淘宝￥20']],
  ['hotsale', { shop_type: 'S', coupon_price: 0, commission: '0' }, ['￥20']],
  ['recommend', { commission: '0' }, ['8元券']],
  ['bigbrandlist2', { commission: '0' }, ['已抢1.2万件', '预估赚￥0', '升级赚￥2.4', '8元券']],
  ['bigbrandlist1', { commission: '0', coupon_price: 0 }, ['升级赚￥2.4', '0元券', '已抢1.2万件']],
  ['couponlive', { volume: 0 }, ['预估赚￥1.5', '分享赚￥1.5', '淘宝￥20', '8元券']],
  ['featuredgoods', { volume: 0 }, ['预估赚￥1.5', '分享赚￥1.5', '淘宝￥20', '已抢0件', '8元券']],
  ['seckill', { coupon_price: 0 }, ['券额￥0', '赚￥1.5', '已抢1.2万件']],
  ['nothing', {}, []],
])('a card of the kind %s with the fields %o shows these notes', (kind, fields, expected) => {
  expect(notes(draw(kind, [goods(fields)]))).toEqual(expected)
})

test('earnings are hidden in review mode, except the average commission of themes', () => {
  storage.set('isAndroidShen', '1')
  const kinds = ['hotsale', 'hotsale2', 'pddspeciallist2', 'seckill', 'bigbrandlist1', 'bigbrandlist2', 'couponlive']
  for (const kind of kinds) expect(draw(kind, [goods()]).textContent).not.toMatch(/赚|收益/)
  const venue = draw('pddspecial', [{ id: 3, name: 'snacks', rate: 12, goods: [goods()] }])
  expect(venue.textContent).toContain('平均佣金12%')
  expect(venue.textContent).not.toContain('收益')
})

test.each([
  ['hotsale', ['1', '2', '3', '4', '5']],
  ['hotsale2', ['1', '2', '3', '4']],
  ['recommend', []],
])('%s has flags on the first ranks', (kind, places) => {
  // Eight goods exceed the highest limit of 5, so a flag too many would show in the result.
  const root = draw(
    kind,
    Array.from({ length: 8 }, () => goods()),
  )
  expect([...root.querySelectorAll('.rank-flag > b')].map((place) => place.textContent)).toEqual(places)
})

// The columns are the state, the text of the button and the platform type that a tap opens. No
// type means that the tap opens nothing.
test.each<[SaleState, string | undefined, string | undefined]>([
  ['距开始', '即将开始', undefined],
  ['距结束', '马上抢', 'tb'],
  ['已开抢', '已开抢', 'tb'],
  ['', undefined, 'tb'],
])('goods of a sale in the state "%s" have the button "%s"', (state, call, type) => {
  // An empty `shop_type` makes `openSeckill` fall back to `shoptype`. A type outside its list of
  // platforms is opened as 'tb'.
  const root = draw('seckill', [goods({ goods_id: `sold ${state}`, shop_type: '', shoptype: 'Z' })], state)
  expect(root.querySelector('button')?.textContent?.trim()).toBe(call)
  root.querySelector('article')!.click()
  // `toMatchObject` also compares the lengths of arrays, so `[]` proves that no page was opened.
  expect(phone.opened).toMatchObject(type ? [{ pageParam: { type } }] : [])
})

test('a tap on goods of a theme opens the goods, a tap on its picture opens the theme', () => {
  const root = draw('pddspecial', [{ id: 3, name: 'snacks', image_url: '/a.png', goods: [goods()] }])
  // Exactly two pages in the order of the taps show that a tap on the goods doesn't open the theme
  // as well.
  root.querySelector('li')!.click()
  root.querySelector<HTMLElement>('.banner')!.click()
  expect(phone.opened).toMatchObject([
    { name: 'goods-details1' },
    { name: 'pelDopdd-special-listVux', pageParam: { id: 3, title: 'snacks', img: '/a.png' } },
  ])
})
