/*
 * Checks how the panel's clipboard and the browser's work together, with a stub for `navigator`.
 * Setting `settings.clipboard` stands for copying in the panel, and setting the stub's `text` for
 * copying in another program.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { createClipboard } from './clipboard'
import { loadSettings } from './settings'

afterEach(() => vi.unstubAllGlobals())

function browser(state: 'granted' | 'denied', text: string) {
  const clipboard = {
    text,
    readText: async () => clipboard.text,
    writeText: async (written: string) => void (clipboard.text = written),
  }
  // When the state is `denied`, `get` stops at the query. The rejecting `writeText` sends `set` to
  // its fallback.
  const refused = { readText: () => Promise.reject(new Error()), writeText: () => Promise.reject(new Error()) }
  const permissions = { query: async () => ({ state }) }
  vi.stubGlobal('navigator', { clipboard: state === 'granted' ? clipboard : refused, permissions, userAgent: '' })
  return clipboard
}

test('has a clipboard of its own where the browser refuses', async () => {
  browser('denied', 'x')
  const settings = loadSettings()
  const clipboard = createClipboard({ settings })
  expect(await clipboard.set('口令')).toBe(true)
  expect(await clipboard.get()).toBe('口令')
  settings.clipboard = '在应用之外复制'
  expect(await clipboard.get()).toBe('在应用之外复制')
})

test('reads what was copied last, here or in another program', async () => {
  const real = browser('granted', '启动之前')
  const settings = loadSettings()
  const clipboard = createClipboard({ settings })
  // The first read takes the browser's text only because the panel has none yet.
  expect(await clipboard.get()).toBe('启动之前')
  await clipboard.set('应用')
  real.text = '其他程序'
  expect(await clipboard.get()).toBe('其他程序')
  // The browser still holds the text that was read last, so it doesn't count as new and the
  // panel's wins.
  settings.clipboard = '面板'
  expect(await clipboard.get()).toBe('面板')
})

test('never keeps what was copied', () => {
  loadSettings().clipboard = '密码'
  expect(localStorage.getItem('panel:settings')).toContain('"clipboard":""')
})
