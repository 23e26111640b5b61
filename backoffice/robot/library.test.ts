import { expect, it } from 'vitest'
import { phoneAt } from '../testing.ts'
import { lend } from './accounts.ts'

function start() {
  const phone = phoneAt(undefined, '13800000002')
  const account = { wxId: 'wx1', uid: phone.user.uid, nickname: '', avatar: '', state: 'online' as const }
  lend(phone.office, account)
  return { ...phone, account, wx_id: account.wxId }
}

it('has a cart for each WeChat account, with each post only once', async () => {
  const { office, get, user, wx_id } = start()
  const library = async () => (await get('selection/index', { type: 'jd', sort: 'pop' })).data.data
  const [post, next] = await library()
  const count = async (wx_id: string) => (await get('selection/cart', { status: 0, wx_id })).data
  for (const { id } of [post, next, post]) await get('selection/addData', { id, wx_id })
  expect(await count(wx_id)).toBe(2)
  expect((await library())[0]).toMatchObject({ id: post.id, isatt: 1, type: 'jd' })

  const cart = await get('selection/getCloudlList', { status: 0, wx_id })
  expect(cart.data.data).toMatchObject([
    { fid: next.id, status: 0 },
    { fid: post.id, copywriting: post.copywriting },
  ])
  expect(await get('selection/delCloud', { fid: post.id, wx_id, type: 'check' })).toMatchObject({ code: 1 })
  await get('selection/delCloud', { fid: post.id, wx_id })
  expect(await get('selection/delCloud', { fid: post.id, wx_id, type: 'check' })).toMatchObject({ code: 0 })
  expect(await count(wx_id)).toBe(1)

  const stranger = phoneAt(office, '13800000003')
  expect(await stranger.get('selection/cart', { status: 0, wx_id })).toMatchObject({ code: 0 })
  lend(office, { wxId: 'wx2', uid: user.uid, nickname: '', avatar: '', state: 'online' })
  expect(await count('wx2')).toBe(0)
})

it('sorts posts by the price of their goods, and finds them by words', async () => {
  const { get } = start()
  const prices = async (sort: string) =>
    (await get('selection/index', { type: 'tb', sort })).data.data.map((post: { discount_price: string }) =>
      Number(post.discount_price),
    )
  const cheap = await prices('price_asc')
  expect(cheap).toEqual([...cheap].sort((one, other) => one - other))
  expect(Math.min(...(await prices('price_desc')))).toBeGreaterThan(Math.max(...cheap))

  const [{ title, id }] = (await get('selection/index', { type: 'pdd', page: 3 })).data.data
  expect((await get('selection', { type: 'pdd', keywords: title })).data.data[0]).toMatchObject({ id })
  expect((await get('selection', { type: 'nothing', keywords: title })).data.data).toEqual([])
})

it('accepts only posts of the robot’s library in the cart', async () => {
  const { get, wx_id } = start()
  const [category] = (await get('friend_circle_new/getCate')).data
  const [other] = (await get('friend_circle_new/index', { type: category.id })).data.data
  expect(await get('selection/addData', { id: other.id, wx_id })).toMatchObject({ code: 0 })
})
