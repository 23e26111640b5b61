/*
 * Checks the goods endpoints from the app's side: simulated phones send requests, and the replies
 * are compared with the catalogue and with each other. The first suite runs once for each platform
 * letter and holds the different views of one item against each other. The tests after it cover
 * commissions, comments, unknown ids and favourites. Where two users or two requests must see the
 * same state, the test makes one Office and hands it to each phone.
 */
import { describe, expect, it } from 'vitest'
import { levels } from '../accounts/levels.ts'
import { userByMobile } from '../accounts/users.ts'
import { Office } from '../office.ts'
import { phoneAt } from '../testing.ts'
import { goodsOn } from './catalogue.ts'
import { commissionFor } from './commission.ts'
import { platforms, type Letter } from './platforms.ts'

describe.each(Object.keys(platforms) as Letter[])('goods of platform %s', (letter) => {
  const apitype = platforms[letter].type
  // One type can hold goods of several letters, so the letter is matched as well.
  const goods = goodsOn(apitype).find((one) => one.letter === letter)!

  it('have the same record in lists, details, sharing and conversion', async () => {
    const phone = phoneAt(new Office(), '13800000002')
    const { data: found } = await phone.get('goods_list', { apitype, keywords: goods.title })
    const [card] = found
    // Whatever stays in the card must also be in the other records, and the list_id is left out of
    // that comparison.
    delete card.list_id
    const { data: details } = await phone.get('goods_details', { apitype, goodsid: goods.id })
    const { data: shared } = await phone.get('goods_share/index', { type: apitype, goodsid: goods.id })
    const { data: link } = await phone.get('friend_circle_new/downLink', { apitype, id: goods.id })
    // The content is encoded here and once more by the request, as the app does it.
    const { data: converted } = await phone.get('chain_transfer/index', { content: encodeURIComponent(`推荐 ${link}`) })
    expect(card.goods_id).toBe(goods.id)
    // The match goes one way: the other records may have more fields than the card, as the details
    // do with their images, but none of the card's may be missing or differ.
    for (const other of [details.goods, shared.goods, converted]) expect(other).toMatchObject(card)
  })

  it('have the current price at the end of the price trend', async () => {
    const { data } = await phoneAt().get('goods_details', { apitype, goodsid: goods.id })
    expect(data.goods.price_trend.prices.at(-1)).toBe(data.goods.discount_price)
    // Subtracting decimal prices can leave a tiny remainder, so this compares to within half a
    // cent.
    expect(data.goods.discount_price).toBeCloseTo(data.goods.price - data.goods.coupon_price)
  })
})

it('shows each level the commission that the next level really gets', async () => {
  const office = new Office()
  const [goods] = goodsOn('tb')
  const seen = async (mobile: string) => {
    const { data } = await phoneAt(office, mobile).get('goods_details', { apitype: 'tb', goodsid: goods.id })
    return data.goods
  }
  // The mobiles run from the lowest level to the highest, and Promise.all keeps that order in the
  // results.
  const byGrade = await Promise.all(['13800000004', '13800000003', '13800000002', '13800000001'].map(seen))
  // Because of the slice, `grade` is the index of the level below the one whose commission is
  // taken. In the first round, grade 0, the first user must be shown the second user's commission
  // with the name of levels[1].
  byGrade.slice(1).forEach(({ commission }, grade) => {
    expect(byGrade[grade].commission_sub).toEqual([commission, levels[grade + 1].name])
    expect(commission).toBeGreaterThan(byGrade[grade].commission)
  })
  // Nobody is above the highest level, so there is nothing to show.
  expect(byGrade.at(-1).commission_sub).toEqual([])
})

it('loses no cent of a commission to rounding', () => {
  const seller = userByMobile(new Office(), '13800000002')
  // 17.5% of 10,400 is 1820, and 1274 is 70% of that. Such rates have no exact binary form, so a
  // product cut off instead of rounded could end at 1273.
  expect(commissionFor(seller, { paid: 10_400, rate: 0.175 }).own).toBe(1274)
})

it('gives the number of comments that it shows, and refuses goods without comments', async () => {
  const phone = phoneAt()
  const replies = await Promise.all(
    goodsOn('tb')
      .slice(0, 60)
      .map(({ id }) => phone.get('goods_details/getCommentList', { apitype: 'tb', goodsid: id })),
  )
  // Both codes must occur among the 60 goods, or one half of the test would check nothing.
  expect(new Set(replies.map(({ code }) => code))).toEqual(new Set([0, 1]))
  for (const { code, data } of replies) if (code === 1) expect(data.comment).toHaveLength(data.total)
})

it('refuses unknown goods', async () => {
  // Plain objects inherit a property called constructor, so a careless lookup by id would find
  // something here.
  expect(await phoneAt().get('goods_details', { apitype: 'tb', goodsid: 'constructor' })).toMatchObject({ code: 0 })
})

it('stores favourites for each user', async () => {
  const office = new Office()
  const [goods] = goodsOn('jd')
  const [phone, other] = [phoneAt(office, '13800000003'), phoneAt(office, '13800000004')]
  const which = { type: goods.letter, goodsId: goods.id }

  // The request carries the state before the tap: 0 saves and 1 removes. The reply's data is the
  // state after it.
  expect(await phone.get('favorite/index', { ...which, isFavorite: 0 })).toMatchObject({ code: 1, data: 1 })
  expect(await phone.get('favorite/check', which)).toMatchObject({ code: 1 })
  const { data } = await phone.get('goods_details', { apitype: 'jd', goodsid: goods.id })
  expect(data.goods.isFavorite).toBe(1)
  // The other phone shares the office but has another user, so it must not see the favourite.
  expect(await other.get('favorite/check', which)).toMatchObject({ code: 0 })

  expect(await phone.get('favorite/index', { ...which, isFavorite: 1 })).toMatchObject({ code: 1, data: 0 })
  expect(await phone.get('favorite/check', which)).toMatchObject({ code: 0 })
  expect(await phone.get('favorite/index', { type: 'J', goodsId: '1', isFavorite: 0 })).toMatchObject({ code: 0 })
})
