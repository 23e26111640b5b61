import { effectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { fakeServer, logIn } from '@/core/testing'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { mealOf, phaseAt } from './meals'
import { useSubsidy } from './useSubsidy'

let phone: ReturnType<typeof fakePhone>
let scope: ReturnType<typeof effectScope>

beforeEach(() => {
  phone = fakePhone({ window: 'have-time-money' })
  scope = effectScope()
  logIn()
  storage.set('setting', { tencentAds: { androidRewardVideoThirtySecondsId: 'A30' } })
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] })
})
afterEach(() => {
  scope.stop()
  vi.useRealTimers()
})

it.each([
  [1, 8, 'night'],
  [2, 1, 'breakfast'],
  [9, 2, 'breakfast'],
  [10, 3, 'lunch'],
  [20, 7, 'night'],
  [21, 8, 'night'],
])('at %i o’clock the day is in phase %i, that of the %s', (hour, phase, meal) => {
  expect(phaseAt(hour)).toBe(phase)
  expect(mealOf(phase).key).toBe(meal)
})

const config = { breakfast: '15', lunch: '0', dinner: '15', night: '15' }

/** Opens the page at a time of the day. */
async function openAt(hour: number, minute = 0, second = 0, zone?: number) {
  vi.setSystemTime(new Date(2027, 0, 5, hour, minute, second))
  const log = ['0', '0', '0', '0']
  const answers = { isGood: true }
  const calls = fakeServer({
    'daily_task/makeMoney'({ type }) {
      if (!type) return { code: 1, data: { config, log, zone } }
      if (answers.isGood) log[0] = '1'
      return { code: Number(answers.isGood), msg: '请稍后再试' }
    },
  })
  const subsidy = scope.run(useSubsidy)!
  await vi.waitFor(() => expect(subsidy.offer).not.toEqual({}))
  return { subsidy, answers, claims: () => calls.filter(({ fields }) => fields.type).length }
}

it('offers the points of a meal when the countdown to it ends', async () => {
  const { subsidy } = await openAt(6, 59, 58)
  expect(subsidy.left).toBe(2)
  expect(subsidy.offer).toEqual({ countdown: true })
  await vi.advanceTimersByTimeAsync(2000)
  expect(subsidy.offer).toEqual({ order: false, claim: true, claimed: false })
})

it('uses the server’s time of day, also on a phone in another time zone', async () => {
  const here = -new Date().getTimezoneOffset()
  // When it is half past eight on the phone, it is half past ten at the server.
  const { subsidy } = await openAt(8, 30, 0, here + 120)
  expect(subsidy.offer).toEqual({ countdown: true })
  expect(subsidy.left).toBe(30 * 60)
})

it.each([
  ['brings no points', 12, '14'],
  ['brings points only for a video that this system can’t play', 8, '11'],
])('offers only to order a meal that %s', async (_why, hour, version) => {
  phone.facts.systemVersion = version
  expect((await openAt(hour)).subsidy.offer).toEqual({ order: true, claim: false, claimed: false })
})

it('claims the points once if several videos end together, and again after a refusal', async () => {
  const { subsidy, answers, claims } = await openAt(8)
  const watch = () => phone.tell('onVideoComplete', { type: 'complete' })
  answers.isGood = false
  watch()
  watch()
  await vi.waitFor(() => expect(phone.toasts).toEqual(['请稍后再试']))
  await vi.waitFor(() => expect(subsidy.offer.claim).toBe(true))
  expect(claims()).toBe(1)

  answers.isGood = true
  await vi.waitFor(() => {
    watch()
    expect(subsidy.offer).toEqual({ order: true, claim: false, claimed: true })
  })
  watch()
  expect(claims()).toBe(2)
  expect(phone.events.filter(({ name }) => name === 'taskNumChange')).toHaveLength(1)
})
