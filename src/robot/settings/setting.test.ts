import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope, type EffectScope } from 'vue'
import { fakePhone } from '@/engine/testing'
import { storage, textStore } from '@/engine/page'
import { learnWork } from '../work'
import * as settings from './setting'

let page: EffectScope
beforeEach(() => {
  fakePhone()
  page = effectScope()
  storage.set('robotwxuser', { wx_id: 'wx1' })
})
afterEach(() => page.stop())

const useSetting: typeof settings.useSetting = (options) => page.run(() => settings.useSetting(options))!

const stored = () => [textStore.get('__robotIntellBillingStatus__'), textStore.get('__robotIntellBilling__')]

/** Smart sending over a server that answers when it is told to. */
function smart() {
  const asked: { wanted: unknown; answer: (word?: { msg: string }) => void }[] = []
  const setting = useSetting<string[]>({
    key: '__robotIntellBilling__',
    status: '__robotIntellBillingStatus__',
    none: [],
    save: ({ flag, groups }) => new Promise((answer) => asked.push({ wanted: [flag, [...groups]], answer })),
  })
  /** Answers the call that waits, and tells what it was about. */
  const answer = async (word?: { msg: string }) => {
    await vi.waitFor(() => expect(asked).toHaveLength(1))
    const { wanted, answer } = asked.pop()!
    answer(word)
    return wanted
  }
  return { ...setting, answer }
}

it('shows each change at once, and sends what is wanted last', async () => {
  textStore.set('__robotIntellBilling__', 'no list')
  const { setting, change, pick, switchHandle, answer } = smart()
  const changes = [switchHandle(), pick(() => ['a', 'b', 'c']), change(({ groups }) => ({ groups: groups.slice(1) }))]
  expect(stored()).toEqual(['1', '["b","c"]'])
  expect(await answer({ msg: '' })).toEqual([true, []])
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

it('leaves alone what was forgotten because the account has gone', async () => {
  const { switchHandle, answer } = smart()
  const late = switchHandle()
  storage.remove('robotwxuser')
  textStore.remove('__robotIntellBillingStatus__')
  await answer()
  await late
  expect(stored()[0]).toBe('')
})

it('shows what the server has, unless the user is quicker', async () => {
  const { setting, change, learn } = useSetting<string[]>({
    key: '__robotManualCircle__',
    none: [],
    save: async () => ({ msg: '' }),
  })
  await learn(Promise.resolve(['a', 'b']))
  expect(textStore.get('__robotManualCircle__')).toBe('["a","b"]')
  let answer = (_groups: string[]) => {}
  const learning = learn(new Promise((resolve) => (answer = resolve)))
  await change(() => ({ groups: ['b'] }))
  answer(['a', 'b'])
  await learning
  expect(setting.groups).toEqual(['b'])
})

it('takes the word of the server for what the robot does, unless it is older than a change', async () => {
  const { switchHandle, answer } = smart()
  const group = { id: 'g', wx_group_id: 'g', group_name: '', group_avatar: '', is_leader: 0 }
  const asked = Date.now()
  learnWork({ wx_id: 'wx1', smart: [group] }, asked)
  expect(stored()).toEqual(['1', JSON.stringify([group])])
  learnWork({ wx_id: 'wx2' }, asked)
  expect(stored()[0]).toBe('1')

  const change = switchHandle()
  learnWork({ wx_id: 'wx1', smart: [group] }, Date.now())
  expect(stored()[0]).toBe('0')
  await answer({ msg: '' })
  await change
  learnWork({ wx_id: 'wx1', smart: [group] }, asked - 1)
  expect(stored()[0]).toBe('0')
})
