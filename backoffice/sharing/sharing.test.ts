/*
 * Checks the share circles from the outside: each test asks the endpoints as a phone would and
 * looks at the answers. State such as saved posts belongs to an office, and time passes by
 * `office.advance`, which takes milliseconds. The shelves, however, are built once when their
 * module loads and are shared by all tests here.
 */
import { expect, it } from 'vitest'
import { findGoods } from '../goods/catalogue.ts'
import { Office } from '../office.ts'
import { phoneAt } from '../testing.ts'
import { findShelf } from './shelves.ts'

/**
 * The default value is evaluated on each call, so a test without an argument gets a new office.
 * Passing the same office to two phones lets two users see each other's effects.
 */
const start = (office = new Office()) => phoneAt(office, '13800000002')

it('has posts in every category, with new ones each day and none from the future', async () => {
  const { office, get } = start()
  for (const { id: type } of (await get('friend_circle_new/getCate')).data)
    for (const { id: cate } of (await get('friend_circle_new/getCate', { type })).data) {
      const first = await get('friend_circle_new/index', { type, cate, page: 1 })
      const times = first.data.data.map((post: { create_time: number }) => post.create_time)
      expect(times).toHaveLength(5)
      expect(times).toEqual([...times].sort((one, other) => other - one))
      expect(times[0]).toBeLessThanOrEqual(office.seconds())
    }
  // The day is the leading part of a post's number, so any post of a later day has a higher number
  // than those before it on the same shelf.
  const newest = async () => (await get('friend_circle_new/index', { type: 1, cate: 11 })).data.data[0].id
  const before = await newest()
  office.advance(24 * 60 * 60_000)
  expect(await newest()).toBeGreaterThan(before)
})

it('saves a post for one user, counts that, and keeps its text after a later release', async () => {
  const { office, get } = start()
  const other = phoneAt(office, '13800000003')
  const latest = async ({ get }: typeof other) =>
    (await get('friend_circle_new/index', { type: 2, cate: 24 })).data.data
  const [post] = await latest(other)
  expect(await get('friend_circle_new/circleCollection', { id: post.id })).toMatchObject({ code: 1 })
  // The second save must not count again: the other user sees exactly one more than before, and
  // `isatt` stays 0 because someone else saved the post.
  await get('friend_circle_new/circleCollection', { id: post.id })
  expect((await latest(other))[0]).toMatchObject({ isatt: 0, species_num: post.species_num + 1 })

  // Far beyond the 14 days that `postsOn` covers by default, so the post can no longer come from
  // the list.
  office.advance(60 * 24 * 60 * 60_000)
  // As if a later release had other goods.
  const shelf = findShelf(24)!
  // Dropping the first goods shifts what a number computes. The list is put back below, because
  // other tests use the same shelf objects.
  const goods = shelf.goods
  shelf.goods = goods.slice(1)
  const planted = async () => (await get('friend_circle_new/recommend')).data.data
  const { id, copywriting, goods_id } = post
  expect(await planted()).toMatchObject([{ id, isatt: 1, copywriting, goods_id }])
  shelf.goods = goods
  await get('friend_circle_new/delCollection', { id: post.id })
  expect(await planted()).toEqual([])
})

// The number 99,999,116 is well formed: day 99999, shelf 11, position 6. It is refused because
// that post has not come out yet. The others are no safe integer, are negative or, like 0, name no
// shelf.
it.each([0, -1, 1.5, 'constructor', 99_999_116, 1e300])('refuses to save a post with the number %s', async (id) => {
  expect(await start().get('friend_circle_new/circleCollection', { id })).toMatchObject({ code: 0 })
})

it('fills the code of the goods into a comment', async () => {
  const { get } = start()
  const { data } = await get('friend_circle_new/index', { type: 2, cate: 21 })
  const { id, goods_id, comment } = data.data[0]
  const { data: code } = await get('friend_circle_new/taoKeys', { id: goods_id, copywriting: '' })
  expect(code).toMatch(/^￥\w{11}￥$/)
  const filled = await get('friend_circle_new/taoKeysNew', { id, copywriting: comment })
  expect(filled.data).toBe(comment.replace('｛淘口令｝', code))
  // The older endpoint takes the id of the goods where the newer one takes that of the post; both
  // must fill in the same code.
  expect(await get('friend_circle/taoKeys', { id: goods_id, copywriting: comment })).toEqual(filled)
})

it('finds posts by the goods that they are about', async () => {
  const { data } = await start().get('friend_circle_new', { keywords: '猫砂' })
  expect(JSON.stringify(data.data[0])).toContain('猫砂')
})

it('shows goods in the first tab of the older circle, and pictures for friends in the others', async () => {
  const { get } = start()
  const posts = async (id: number) => {
    const [{ id: cid }] = (await get('friend_circle/cateTwo', { id })).data
    return (await get('friend_circle/index', { cid })).data.data
  }
  const [post] = await posts(1)
  expect(findGoods(post.type, post.goodsid)).toBeDefined()
  const poster = await get('friend_circle/getImage', { cid: 1, goodsid: post.goodsid, type: post.pid })
  expect(poster.data.url).toContain(post.goodsid)
  expect((await posts(2))[0]).toMatchObject({ img: [expect.stringContaining('http')], comment: [] })
  // A tab without shelves answers with an empty list, not with an error.
  expect(await get('friend_circle/cateTwo', { id: 3 })).toMatchObject({ data: [] })
})
