import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, type EffectScope } from 'vue'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { askQuietly } from './ask'
import { fakeServer } from './testing'
import { useResource, type ResourceOptions } from './resource'

type Answer = Record<string, unknown> | undefined

let phone: ReturnType<typeof fakePhone>
let page: EffectScope
beforeEach(() => {
  phone = fakePhone({ window: 'card' })
  page = effectScope()
})
afterEach(() => {
  page.stop()
  vi.useRealTimers()
})

const settled = () => new Promise((resolve) => setTimeout(resolve))
const good = (data: unknown) => ({ code: 1, msg: '', data })

/** A resource whose server gives these answers one after the other, and then repeats the last one. */
async function card(answers: Answer[], options: ResourceOptions<string> = {}) {
  const calls = fakeServer({ card: () => (answers.length > 1 ? answers.shift() : answers[0]) })
  const card = page.run(() => useResource<string>('card', { id: 3 }, options))!
  await settled()
  const after = async (news: string) => {
    phone.tell(news)
    await settled()
    return card.data
  }
  return { card, calls, after }
}

test('what is known stays on show until something newer comes', async () => {
  const busy = { code: 0, msg: '服务器繁忙，请稍后再试', data: '' }
  const { card: gold, after } = await card([
    ...[good('gold'), undefined, busy, good('platinum'), { code: 402 }, good('iron')],
  ])
  expect(gold.data).toBe('gold')
  expect(await after('viewappear')).toBe('gold')
  expect(await after('viewappear')).toBe('gold')
  expect(await after('online')).toBe('platinum')
  expect(await after('viewappear')).toBe('platinum')
  expect(await after('loginSuccessEvent')).toBe('iron')
})

test.each<[string, Answer, object]>([
  ['no answer', undefined, { network: false }],
  ['a refusal', { code: 0, msg: '已下架', data: '' }, { network: true, nodata: true, refusal: '已下架' }],
  ['nothing to show', good([]), { network: true, nodata: true, refusal: '' }],
  ['the end of the session', { code: 401 }, { network: true, nodata: true, refusal: '请先登录' }],
])('%s is told in its place, and a login makes it look again', async (_, answer, footer) => {
  const { card: gold, after } = await card([answer, good('gold')])
  expect(gold).toMatchObject({ data: undefined, footer })
  expect(await after('loginSuccessEvent')).toBe('gold')
})

test('what a function finds for users only waits for a login, too', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const calls = fakeServer({ card: { code: 401 } })
  const gold = page.run(() => useResource(() => askQuietly('card')))!
  await vi.advanceTimersByTimeAsync(10_000)
  expect(gold.footer).toMatchObject({ network: true, nodata: true, refusal: '请先登录' })
  expect(calls).toHaveLength(1)
})

test.each<[string, Answer, ResourceOptions<string>]>([
  ['the server has none any more', good(''), {}],
  ['it is refused and can vanish', { code: 0, msg: '订单不存在', data: '' }, { canVanish: true }],
])('what was known goes when %s', async (_, answer, options) => {
  const { after } = await card([good('gold'), answer], options)
  expect(await after('viewappear')).toBeUndefined()
})

test('what can vanish stays while the server is only busy, and what got lost or may be old comes by itself', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const busy = { code: 0, msg: '服务器繁忙，请稍后再试', data: '' }
  fakeServer({ card: () => answers.shift() })
  const answers = [undefined, busy, good('gold'), busy, good('iron')]
  const gold = page.run(() => useResource<string>('card', {}, { canVanish: true }))!
  await vi.advanceTimersByTimeAsync(10)
  expect(gold.footer.network).toBe(false)
  await vi.advanceTimersByTimeAsync(2000)
  expect(gold.footer).toMatchObject({ network: false, refusal: busy.msg })
  await vi.advanceTimersByTimeAsync(4000)
  expect(gold.data).toBe('gold')
  await gold.load()
  expect(gold.data).toBe('gold')
  await vi.advanceTimersByTimeAsync(2000)
  expect([gold.data, answers]).toEqual(['iron', []])
})

test('what stands beside it hears when a later look brings something else', async () => {
  const onChange = vi.fn()
  const { after } = await card([good('gold'), good('gold'), good('iron')], { onChange })
  await after('viewappear')
  expect(onChange).not.toHaveBeenCalled()
  await after('viewappear')
  expect(onChange).toHaveBeenCalledOnce()
})

test('the answer to an older question changes nothing', async () => {
  const late: Record<string, () => void> = {}
  fakeServer({
    card: async ({ id }) => {
      await new Promise<void>((resolve) => (late[id] = resolve))
      return good(id)
    },
  })
  let id = 1
  const card = page.run(() => useResource<string>('card', () => ({ id })))!
  await settled()
  id = 2
  void card.load()
  await settled()
  late[2]()
  await settled()
  late[1]()
  await settled()
  expect(card.data).toBe('2')
})

test('a login that came before the page was opened loads nothing again', async () => {
  storage.set('token', 'mine')
  const { after, calls } = await card([good('gold'), good('iron')])
  expect(await after('loginSuccessEvent')).toBe('gold')
  storage.set('token', 'newer')
  expect(await after('loginSuccessEvent')).toBe('iron')
  expect(calls).toHaveLength(2)
})

test('a form is left alone once it is known', async () => {
  const { after, calls } = await card([undefined, good('gold'), good('iron')], { once: true })
  expect(await after('online')).toBe('gold')
  expect(await after('viewappear')).toBe('gold')
  expect(calls).toHaveLength(2)
})

test('who comes back to the app finds what there is on a new day', async () => {
  const { after } = await card([good('monday'), good('tuesday')])
  expect(await after('resume')).toBe('monday')
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 24 * 3_600_000 })
  expect(await after('resume')).toBe('tuesday')
})
