/*
 * Runs the square's endpoints through simulated phones, each test in an `Office` of its own so
 * that posts and likes don't carry over. In the replies, code 1 means success and 0 a refusal.
 */
import { expect, it } from 'vitest'
import { Office } from '../office.ts'
import { ordersOf } from '../trade/orders.ts'
import { phoneAt } from '../testing.ts'

/**
 * 14 characters, above the minimum of 10, so that the refusals below have other causes.
 */
const text = '质量很好，比想象中的还要漂亮'

it('takes one post about each of the user’s own orders, and gives points for the first of a day', async () => {
  const office = new Office()
  const { user, get, post } = phoneAt(office, '13800000004')
  const other = phoneAt(office, '13800000003')
  const order = ordersOf(office, user).find(({ state }) => state === 'done')!
  const submit = async (fields: object, by = post) =>
    (await by('sun_burn/submission', { order: order.part, content: text, ...fields })).code
  const reward = async () => (await get('user_score/taskCenter', { type: 'sunburn' })).code

  expect(await reward()).toBe(0)
  // The order isn't among those of the second user, so the server doesn't find it.
  expect(await submit({}, other.post)).toBe(0)
  expect(await submit({ order: '' })).toBe(0)
  expect(await submit({ 'image[0]': 'https://spy.example/a.png' })).toBe(0)
  expect([await submit({}), await submit({})]).toEqual([1, 0])
  // The same call gave 0 before the post; now it succeeds once and then has nothing left to give.
  expect([await reward(), await reward()]).toEqual([1, 0])
  const { data } = await other.get('sun_burn/index')
  expect(data[0]).toMatchObject({ username: user.username, content: text, praise: 0 })
})

it('counts a like once for each user, and marks the post only for that user', async () => {
  const office = new Office()
  const { get } = phoneAt(office, '13800000004')
  const guest = phoneAt(office)
  const listed = async (by = get) => (await by('sun_burn/index')).data
  // This user may already like some posts with which the office opens. Which ones depends on the hour.
  const { id } = (await listed()).find(({ praise }: { praise: number }) => !praise)
  const like = async (by = get) => (await by('sun_burn/praiseRecord', { id })).code
  expect([await like(), await like()]).toEqual([1, 0])
  expect(await like(guest.get)).toBe(0)
  const praise = async (by = get) => (await listed(by)).find((post: { id: number }) => post.id === id).praise
  // `praise` is a flag for the caller, so the guest sees 0 on the same post.
  expect([await praise(), await praise(guest.get)]).toEqual([1, 0])
})
