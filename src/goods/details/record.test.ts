/*
 * Checks how `complete` merges a card with the server's reply, and how `noticeText` words a name
 * and an age.
 */
import { expect, it } from 'vitest'
import { noticeText } from './notices'
import { complete, fromCard } from './record'

it('keeps the values of the card, and adds the others from the server', () => {
  // The card's `coupon_price` of 0 counts as empty, so the server's 5 replaces it, while 9.9
  // stays.
  const card = { type: 'tb', id: 5, img: 'a.jpg', coupon_price: 0, discount_price: 9.9 }
  const reply = { images: ['b.jpg', 'c.jpg'], coupon_price: 5, discount_price: 10.9, shop_type: 'B' }
  expect(complete(fromCard(card), reply)).toEqual({
    images: ['a.jpg', 'b.jpg', 'c.jpg'],
    coupon_price: 5,
    discount_price: 9.9,
    shop_type: 'B',
  })
})

// Minutes round up: 60 seconds give 1, 61 give 2.
it.each([
  ['林一舟', 59, true, '林***舟 59秒前领取了该商品优惠券'],
  ['小鹿', 60, false, '小***鹿 1分前购买了该商品'],
  ['鹿', 61, false, '鹿 2分前购买了该商品'],
  ['林一舟', '刚刚', false, '林***舟 1秒前购买了该商品'],
])('describes a buyer: %s, %s', (name, time, hasCoupon, text) => {
  expect(noticeText({ name, time, image: '' }, hasCoupon)).toBe(text)
})
