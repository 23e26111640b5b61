import { expect, test, vi } from 'vitest'
import { loadSettings } from '../settings'
import { createApps } from '.'

test('apps that the user lets in are there from then on, by the name of their package', async () => {
  const settings = loadSettings()
  const confirm = vi.fn(async () => 0)
  const chrome = { confirm, present: vi.fn(async () => undefined) }
  const apps = createApps({ chrome, settings, siteUrl: '', emit: () => undefined } as never, {} as never)
  const install = async (name: `${string}.${string}`) => {
    apps.install('saved/task.apk', name)
    await vi.waitFor(() => expect(confirm).toHaveReturned())
    await Promise.resolve()
    return apps.installed(name)
  }

  expect(await install('com.example.game')).toBe(false)
  expect(apps.launch('com.example.game')).toBe(false)
  confirm.mockResolvedValue(1)
  expect(await install('com.example.game')).toBe(true)
  expect(apps.launch('com.example.game')).toBe(true)

  // The app knows some by a name of its own.
  expect(apps.installed('com.tencent.map')).toBe(false)
  expect(await install('com.tencent.map')).toBe(true)
  expect(apps.installed('tencentmap')).toBe(true)
})
