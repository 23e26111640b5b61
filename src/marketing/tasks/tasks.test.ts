/*
 * Runs the points count, the taps on tasks and the sign-in popup against a fake server and a fake
 * phone. Each test starts with its own phone and effect scope and a logged-in user. The sign-in
 * tests go through `signIn`, which starts the composable and records its calls, and then wait for
 * the popup, since the automatic sign-in pauses first.
 */
import { effectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { fakeServer, logIn } from '@/core/testing'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { goAddScore } from './actions'
import { countTasks, type TaskItem } from './records'
import { useSignIn } from './useSignIn'

const task = (more: Partial<TaskItem> = {}): TaskItem => ({
  img: '',
  title: '',
  intro: '',
  score: 10,
  status: '0',
  ...more,
})

let phone: ReturnType<typeof fakePhone>
let scope: ReturnType<typeof effectScope>

beforeEach(() => {
  phone = fakePhone({ window: 'task-index' })
  scope = effectScope()
  // Without a user, `goAddScore` would open the login instead of starting the task.
  logIn()
})
afterEach(() => {
  scope.stop()
  vi.useRealTimers()
})

it('counts the points of a daily task for each time that is left, and those of other tasks once', () => {
  // `a` has 3 - 1 = 2 times left, so 2 × 10 = 20 points as a daily task and 10 as a new one. `b`
  // is done and adds none.
  const tasks = { a: task({ count: 3, finish: 1 }), b: task({ status: '1', count: 1, finish: 1 }) }
  expect(countTasks(tasks, 'daily')).toEqual({ open: 1, points: 20, done: 1, all: 2 })
  expect(countTasks(tasks, 'new')).toMatchObject({ points: 10 })
  expect(countTasks({ a: task() }, 'daily')).toMatchObject({ points: 10 })
  expect(countTasks({}, 'daily')).toEqual({ open: 0, points: 0, done: 0, all: 0 })
})

it('tells the message centre how many times looking at messages still earns points', () => {
  goAddScore('push', task({ count: 5, finish: '2' }))
  expect(storage.get('taskNum')).toBe(3)
  expect(phone.opened).toMatchObject([{ name: 'push-log' }])
})

// The set of claimed tasks outlives a test. `shopping` stays in it once credited, but a refusal
// removes `mobile` before the page opens, so the next row can claim it again.
it.each([
  ['shopping', 'credits a task that was done before', { code: 1, data: { msg: '', score: 50 } }, []],
  ['mobile', 'opens the page for the task', { code: 0 }, [{ name: 'bind-phone' }]],
  ['mobile', 'waits for the next tap if there is no answer', undefined, []],
])('claims the task “%s” once and %s', async (key, _what, reply, opened) => {
  const calls = fakeServer({ 'user_score/taskCenter': reply })
  // The done task is ignored, the second tap sends the claim, and the third finds it still
  // pending.
  goAddScore(key, task({ status: '1' }))
  goAddScore(key, task())
  goAddScore(key, task())
  await vi.waitFor(() => expect(calls).toHaveLength(1))
  await vi.waitFor(() => expect(phone.opened).toMatchObject(opened))
})

const record = { status: 1, issign: false, countday: 0, list: [0, 0], score: 10, multiple: 2, watch: 20 }
const adverts = { androidRewardVideoDoubleId: 'A', androidRewardVideoThirtySecondsId: 'B' }

function signIn(answers: Parameters<typeof fakeServer>[0]) {
  const calls = fakeServer({ 'user_sign/signScore': { code: 1, data: record }, ...answers })
  storage.set('setting', { tencentAds: adverts })
  phone.partners.adverts.rewardVideo = async () => ({ shown: true, rewarded: true })
  const signed = scope.run(() => useSignIn({ onPoints: () => {}, onSignIn: () => {} }))!
  return { calls, signed, asked: (name: string) => calls.filter(({ endpoint }) => endpoint === `user_sign/${name}`) }
}

it('signs the user in automatically only once, even if the server forgets it', async () => {
  vi.useFakeTimers()
  const { signed, asked } = signIn({ 'user_sign/signinNew': { code: 1 } })
  // After the 500 ms pause and the sign-in, the reloaded record still says `issign: false`. Only a
  // first load starts a sign-in, so the remaining time must bring no second call.
  await vi.advanceTimersByTimeAsync(5000)
  expect(signed.popup.isOpen).toBe(true)
  expect(asked('signinNew')).toHaveLength(1)
})

it('shows no error if the second try to sign in succeeds', async () => {
  // The quiet first call gets no answer; the second, which may show errors, gets the success.
  const answers = [undefined, { code: 1 }]
  const { signed } = signIn({ 'user_sign/signinNew': () => answers.shift() })
  await vi.waitFor(() => expect(signed.popup.isOpen).toBe(true))
  expect(signed.title).toBe('签到成功')
  expect(phone.toasts).toEqual([])
})

it('credits each video once, and repeats one that failed', async () => {
  let isGood = true
  const { signed, asked } = signIn({
    'user_sign/signinNew': { code: 1 },
    'user_sign/videoScore': () => ({ code: Number(isGood) }),
  })
  await vi.waitFor(() => expect(signed.popup.isOpen).toBe(true))
  expect([signed.title, signed.offered]).toEqual(['签到成功', 'double'])

  signed.playOffered()
  await vi.waitFor(() => expect(signed.title).toBe('翻倍成功'))
  // `double` is already credited, so this repeated report sends nothing.
  phone.tell('onVideoComplete', { type: 'double' })
  expect(signed.offered).toBe('complete')

  isGood = false
  signed.playOffered()
  await vi.waitFor(() => expect(signed.title).toBe('视频观看失败'))
  isGood = true
  signed.playOffered()
  await vi.waitFor(() => expect(signed.title).toBe('视频观看成功'))
  expect(signed.offered).toBeUndefined()
  // The refusal took `complete` out of the credited videos, hence the second '2'.
  expect(asked('videoScore').map(({ fields }) => fields.type)).toEqual(['1', '2', '2'])
})
