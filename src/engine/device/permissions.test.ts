import { beforeEach, expect, test, vi } from 'vitest'
import { createPermissions } from './permissions'
import { loadSettings } from './settings'

const answers: ((button: number) => void)[] = []
const confirm = vi.fn(() => new Promise<number>((answer) => answers.push(answer)))

beforeEach(() => {
  localStorage.clear()
  confirm.mockClear()
})

const start = () => createPermissions({ chrome: { confirm } as never, settings: loadSettings() })

test('asks for each permission once, one question at a time, and remembers the answer', async () => {
  const permissions = start()
  const requests = (['camera', 'camera', 'location'] as const).map(permissions.request)
  await vi.waitFor(() => expect(confirm).toHaveBeenCalledTimes(1))
  answers.shift()!(0)
  await vi.waitFor(() => expect(confirm).toHaveBeenCalledTimes(2))
  answers.shift()!(1)
  expect((await Promise.all(requests)).flat().map(({ granted }) => granted)).toEqual([false, false, true])

  const later = start()
  expect(await later.request('camera')).toEqual([{ name: 'camera', granted: false, isRefused: true }])
  expect(later.query('location')).toEqual([{ name: 'location', granted: true, isRefused: false }])
  expect(confirm).toHaveBeenCalledTimes(2)
})
