import { expect, it } from 'vitest'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { buyerOf, stateOf, type PromotedOrder, type PromotionKind } from './orders'

it.each<[status: number, refund: string, promotion: string, shop: string]>([
  [2, '', '已付款', '已付款'],
  [20, '', '已失效', '已失效'],
  [3, '', '', ''],
  [5, '拒绝退款', '已结算', '维权退款'],
  [2, '退款中', '维权退款', '维权退款'],
])('an order in state %i with "%s" is %s, in a small shop %s', (status, refunds_status, promotion, shop) => {
  const order = { status, refunds_status } as PromotedOrder
  expect([stateOf(order, false), stateOf(order, true)]).toEqual([promotion, shop])
})

it.each<[privacy: number | '', hides: string, kind: PromotionKind, promotion: string, shop: string]>([
  [1, '', 'mall', '匿名 -', '匿名 -'],
  ['', '', 'mall', '林***舟 -', '林***舟 -'],
  [3, '', 'mall', '林一舟 own', '林一舟 own'],
  [3, '3', 'o2o', '匿名 -', '林***舟 own'],
  [3, '3', 'mall', '林一舟 -', '林一舟 own'],
  [3, '2,3', 'live', '林一舟 -', '林一舟 own'],
])('with privacy %o and a buyer who hides "%s", an order of %s is by %s, in a small shop by %s', (...row) => {
  const [site_privacy, privacy_switch, kind, promotion, shop] = row
  fakePhone()
  storage.set('setting', { site_privacy })
  const order = { avatar: 'https://a.example/1.png', user: { username: '林一舟', privacy_switch } } as PromotedOrder
  const shown = [false, true].map((isShop) => {
    const { name, avatar } = buyerOf(order, kind, isShop)
    return `${name} ${avatar.includes('a.example') ? 'own' : '-'}`
  })
  expect(shown).toEqual([promotion, shop])
})
