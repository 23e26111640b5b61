import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { fakeServer, logIn } from '@/core/testing'
import { fakePhone } from '@/engine/testing'
import type { RobotWxGroup } from '../contacts'
import { groups, usePicker } from './usePicker'

beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout'] }))
afterEach(() => void vi.useRealTimers())

it('waits for the groups of an account that has just logged in, and limits how many the user can tick', async () => {
  const phone = fakePhone()
  logIn()
  let pages: object[][] = [[], [], [{ id: 1, total: 3 }, { id: 2 }, { id: 3 }]]
  const calls = fakeServer({
    'billing_robot/noticeRobotDataNew': ({ page }) =>
      page === '1' ? { code: 1, data: pages.length > 1 ? pages.shift() : pages[0] } : { code: 0 },
  })
  const { rows, count, chosen, words, checkChange, subsearch } = usePicker<RobotWxGroup>({ ...groups, most: 2 })
  await vi.waitFor(async () => {
    await vi.advanceTimersByTimeAsync(1000)
    expect(count.value).toBe(3)
  })
  expect(rows.datastate.nodata).toBe(false)

  const [one, two, three] = rows.list
  for (const row of [three, one, two]) checkChange(row)
  expect(phone.toasts).toEqual(['最多选择2个群'])
  expect(chosen.value.map(({ id }) => id)).toEqual([1, 3])

  // An empty search result isn't asked for again.
  pages = [[]]
  words.value = ' 群 '
  subsearch()
  await vi.waitFor(() => expect(rows.datastate.nodata).toBe(true))
  const asked = calls.length
  await vi.advanceTimersByTimeAsync(5000)
  expect(calls).toHaveLength(asked)
  expect(calls.at(-1)!.fields).toMatchObject({ search: '群', page: '1' })
})
