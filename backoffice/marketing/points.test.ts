import { expect, it } from 'vitest'
import { goodsOn } from '../goods/catalogue.ts'
import { Office } from '../office.ts'
import { phoneAt } from '../testing.ts'
import { points } from '../trade/books.ts'

const day = 24 * 60 * 60_000

/** A phone whose office has the time half past `hour`. */
function startAt(hour: number) {
  const phone = phoneAt(new Office(), '13800000004')
  const { office } = phone
  const noon = new Date(office.now()).setHours(24 + hour, 30, 0, 0)
  office.advance(noon - office.now())
  return { ...phone, has: () => points(office, phone.user) }
}

it('takes one sign-in a day, and starts a new week after seven days in a row', async () => {
  const { office, get, has } = startAt(12)
  const before = has()
  for (let days = 1; days <= 8; days++) {
    expect(await get(days % 2 ? 'user_sign/signinNew' : 'user_sign/signin')).toMatchObject({ code: 1 })
    office.advance(day)
  }
  expect((await get('user_sign/signScore')).data).toMatchObject({
    issign: false,
    countday: 8,
    list: [10, 0, 0, 0, 0, 0, 0],
  })
  expect([(await get('user_sign/signin')).code, (await get('user_sign/signinNew')).code]).toEqual([1, 0])
  expect(has() - before).toBe(90)

  const { data } = await get('user_sign/index')
  const signed = data.countsigninday.filter((one: { static: number }) => one.static)
  expect(signed).toHaveLength(2)
  expect(new Date(signed[1].time * 1000).toDateString()).toBe(new Date(office.now()).toDateString())

  office.advance(2 * day)
  expect((await get('user_sign/signScore')).data).toMatchObject({ countday: 0, list: [0, 0, 0, 0, 0, 0, 0] })
})

it('gives points for videos only after the sign-in, and once a day for each kind', async () => {
  const { get, has } = startAt(12)
  const watch = async (type: number) => (await get('user_sign/videoScore', { type })).code
  expect(await watch(1)).toBe(0)
  await get('user_sign/signin')
  const before = has()
  expect([await watch(1), await watch(1), await watch(2), await watch(2)]).toEqual([1, 0, 1, 0])
  expect(has() - before).toBe(30)
})

it.each([
  [8, 'breakfast', 'lunch'],
  [18, 'dinner', 'breakfast'],
  [1, 'night', 'breakfast'],
])('gives points for a meal once, and only in its hours: at half past %i', async (hour, meal, other) => {
  const { get, has } = startAt(hour)
  const before = has()
  const claim = async (type: string) => (await get('daily_task/makeMoney', { type })).code
  expect([await claim(other), await claim(meal), await claim(meal)]).toEqual([0, 1, 0])
  expect(has() - before).toBe(15)
  const log = ['breakfast', 'lunch', 'dinner', 'night'].map((name) => String(Number(name === meal)))
  expect((await get('daily_task/makeMoney')).data.log).toEqual(log)
})

it('counts the late snack as one meal before and after midnight', async () => {
  const { office, get } = startAt(23)
  const claim = async () => (await get('daily_task/makeMoney', { type: 'night' })).code
  expect(await claim()).toBe(1)
  office.advance(2 * 60 * 60_000)
  expect(await claim()).toBe(0)
  office.advance(20 * 60 * 60_000)
  expect(await claim()).toBe(1)
})

it('shows progress in the task centre, and completes the task of looking at goods by itself', async () => {
  const { get, has } = startAt(12)
  const before = has()
  expect(await get('user_score/taskCenter', { type: 'search' })).toMatchObject({ data: { score: 25 } })
  const { data } = await get('daily_task/missionCenter')
  expect(data.daily.search).toMatchObject({ finish: 1, count: 3, status: '0' })
  expect(data.new.board).toMatchObject({ status: '1' })

  for (const { id } of goodsOn('tb').slice(0, 5)) {
    expect((await get('daily_task/index')).data.readNum).toBe('no')
    await get('foot_prints/insert', { type: 'C', goodsId: id })
  }
  expect((await get('daily_task/index')).data.readNum).toBe('yes')
  expect(has() - before).toBe(35)
})
