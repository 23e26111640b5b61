import { beforeEach, expect, it, vi } from 'vitest'
import { fakePhone } from '@/engine/testing'
import { storage, textStore } from '@/engine/page'
import { useSetting } from './setting'

beforeEach(() => {
  fakePhone()
  storage.set('robotwxuser', { wx_id: 'wx1' })
})

const stored = () => [textStore.get('__robotIntellBillingStatus__'), textStore.get('__robotIntellBilling__')]

it('keeps what the server agrees to, one change after the other, and takes back what it refuses', async () => {
  textStore.set('__robotIntellBilling__', 'no list')
  const replies: ((word?: { msg: string }) => void)[] = []
  const { setting, change, pick, switchHandle } = useSetting<string[]>({
    key: '__robotIntellBilling__',
    status: '__robotIntellBillingStatus__',
    none: [],
    save: () => new Promise((resolve) => replies.push(resolve)),
  })
  const answer = async (word?: { msg: string }) => {
    await vi.waitFor(() => expect(replies).toHaveLength(1))
    replies.pop()!(word)
  }

  // The reply to the switch comes after the user has chosen something.
  const changes = [switchHandle(), pick(() => ['a', 'b'])]
  await answer({ msg: '' })
  await answer({ msg: '设置成功' })
  await Promise.all(changes)
  expect(stored()).toEqual(['1', '["a","b"]'])

  const refused = [change(({ groups }) => ({ groups: groups.slice(1) })), switchHandle()]
  await vi.waitFor(() => expect(setting.groups).toEqual(['b']))
  await answer()
  await vi.waitFor(() => expect(setting.flag).toBe(false))
  await answer()
  await Promise.all(refused)
  expect(setting).toEqual({ flag: true, groups: ['a', 'b'] })
  expect(stored()).toEqual(['1', '["a","b"]'])

  // The account turns out to be gone, and what was set for it with it.
  const late = switchHandle()
  await vi.waitFor(() => expect(replies).toHaveLength(1))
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
