import { expect, test, vi } from 'vitest'
import manifest from '../../../../config/manifest.json'
import { loadSettings } from '../settings'
import { createApps } from '.'

test('apps that the user lets in are there from then on, by the name of their package', async () => {
  const settings = loadSettings()
  const confirm = vi.fn(async () => 0)
  const chrome = { confirm, present: vi.fn(async () => undefined) }
  let content = ''
  const files = { remove: vi.fn(), blob: () => new Blob([content]) }
  const apps = createApps({ chrome, settings, siteUrl: '', emit: () => undefined } as never, files as never)
  const install = async (name: `${string}.${string}`) => {
    confirm.mockClear()
    content = JSON.stringify({ id: name })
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

  // The app has its own names for some other apps.
  expect(apps.installed('com.tencent.map')).toBe(false)
  expect(await install('com.tencent.map')).toBe(true)
  expect(apps.installed('tencentmap')).toBe(true)
})

test('the app gives way only to a package of its own, from the same hands', async () => {
  const chrome = { toast: vi.fn(), confirm: vi.fn(async () => 0) }
  const own = { id: manifest.appId, signer: manifest.signer, version: '9.0' }
  let content = ''
  const files = { exists: () => true, remove: vi.fn(), blob: () => new Blob([content]) }
  const apps = createApps({ chrome, settings: loadSettings(), siteUrl: '' } as never, files as never)

  for (const foreign of [{ ...own, id: 'other' }, { ...own, signer: 'other' }, 'no package']) {
    content = JSON.stringify(foreign)
    apps.install('saved/new.apk')
    await vi.waitFor(() => expect(chrome.toast).toHaveBeenCalledOnce())
    chrome.toast.mockClear()
  }
  expect(chrome.confirm).not.toHaveBeenCalled()
  content = JSON.stringify(own)
  apps.install('saved/new.apk')
  await vi.waitFor(() => expect(chrome.confirm).toHaveBeenCalledOnce())
})
