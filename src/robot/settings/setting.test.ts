/*
 * Checks that a robot setting shows a change at once and keeps the phone's storage in step with
 * it, while the server answers late, refuses or sends older data. `smart` holds back the server's
 * answers, so a test decides what happens while a save is still waiting. A fresh effect scope
 * plays the page of each test, and stopping it ends the watcher that `useSetting` creates.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope, type EffectScope } from 'vue'
import { fakePhone } from '@/engine/testing'
import { storage, textStore } from '@/engine/page'
import { storeWork } from '../work'
import * as settings from './setting'

let page: EffectScope
beforeEach(() => {
  fakePhone()
  page = effectScope()
  // `store` returns early without an account, so no change would reach the storage.
  storage.set('robotwxuser', { wx_id: 'wx1' })
})
afterEach(() => page.stop())

const useSetting: typeof settings.useSetting = (options) => page.run(() => settings.useSetting(options))!

const stored = () => [textStore.get('__robotIntellBillingStatus__'), textStore.get('__robotIntellBilling__')]

/** The setting of smart sending, with a server that answers only when the test says so. */
function smart() {
  const asked: { wanted: unknown; answer: (reply?: { msg: string }) => void }[] = []
  const setting = useSetting<string[]>({
    key: '__robotIntellBilling__',
    status: '__robotIntellBillingStatus__',
    empty: [],
    // The groups are copied, so `wanted` shows them as they were when the call was made.
    save: ({ flag, groups }) => new Promise((answer) => asked.push({ wanted: [flag, [...groups]], answer })),
  })
  /** Answers the waiting call, and gives the values that it wanted to save. */
  const answer = async (reply?: { msg: string }) => {
    // Expects exactly one waiting call, so it also fails if a second save goes out before the
    // first is answered.
    await vi.waitFor(() => expect(asked).toHaveLength(1))
    const { wanted, answer } = asked.pop()!
    answer(reply)
    return wanted
  }
  return { ...setting, answer }
}

it('shows each change at once, and sends the latest choice last', async () => {
  // This isn't JSON, so `read` falls back to the empty list.
  textStore.set('__robotIntellBilling__', 'no list')
  const { setting, change, pick, switchHandle, answer } = smart()
  const changes = [switchHandle(), pick(() => ['a', 'b', 'c']), change(({ groups }) => ({ groups: groups.slice(1) }))]
  expect(stored()).toEqual(['1', '["b","c"]'])
  expect(await answer({ msg: '' })).toEqual([true, []])
  // Three changes lead to two saves. The list with "a" was replaced while the first call was
  // waiting, so it is never sent.
  expect(await answer({ msg: '设置成功' })).toEqual([true, ['b', 'c']])
  await Promise.all(changes)

  const refused = [change(() => ({ groups: [] })), switchHandle()]
  expect(setting).toEqual({ flag: false, groups: [] })
  await answer()
  await answer()
  await Promise.all(refused)
  expect(setting).toEqual({ flag: true, groups: ['b', 'c'] })
  expect(stored()).toEqual(['1', '["b","c"]'])
})

it('stores nothing after the account was removed', async () => {
  const { switchHandle, answer } = smart()
  const late = switchHandle()
  storage.remove('robotwxuser')
  textStore.remove('__robotIntellBillingStatus__')
  // The refusal takes the switch back, which runs `store` again. Only its account check keeps the
  // status from being written anew.
  await answer()
  await late
  expect(stored()[0]).toBe('')
})

it('shows what the server has, unless the user has changed the setting meanwhile', async () => {
  const { setting, change, learn } = useSetting<string[]>({
    key: '__robotManualCircle__',
    empty: [],
    save: async () => ({ msg: '' }),
  })
  await learn(Promise.resolve(['a', 'b']))
  expect(textStore.get('__robotManualCircle__')).toBe('["a","b"]')
  let answer = (_groups: string[]) => {}
  // `learn` remembers the list shown now, a and b. The change to b alone makes the comparison
  // fail, so the late answer is dropped.
  const learning = learn(new Promise((resolve) => (answer = resolve)))
  await change(() => ({ groups: ['b'] }))
  answer(['a', 'b'])
  await learning
  expect(setting.groups).toEqual(['b'])
})

it('shows the features as the server has them, unless its answer is older than a change', async () => {
  const { switchHandle, answer } = smart()
  const group = { id: 'g', wx_group_id: 'g', group_name: '', group_avatar: '', is_leader: 0 }
  const asked = Date.now()
  storeWork({ wx_id: 'wx1', smart: [group] }, asked)
  expect(stored()).toEqual(['1', JSON.stringify([group])])
  storeWork({ wx_id: 'wx2' }, asked)
  expect(stored()[0]).toBe('1')

  const change = switchHandle()
  // `beginChange` set the time 30 seconds ahead, so even an answer to a call made right now is
  // ignored.
  storeWork({ wx_id: 'wx1', smart: [group] }, Date.now())
  expect(stored()[0]).toBe('0')
  await answer({ msg: '' })
  await change
  storeWork({ wx_id: 'wx1', smart: [group] }, asked - 1)
  expect(stored()[0]).toBe('0')
})
