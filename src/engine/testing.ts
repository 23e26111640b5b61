import { vi } from 'vitest'
import type { AnswerListener, FrameGroupOptions, FrameOptions, Host, PageStart, WindowOptions } from './contract'
import type { Device } from './device/types'
import { beginPage } from './page/context'
import { forgetListeners, tellAnswer, tellEvent } from './page/events'
import type { Partners } from './partners/types'

/** Adds a mock for each function that isn't given. */
function quiet<T extends object>(written: Partial<T> = {}): T {
  return new Proxy(written as T, {
    get(target, name) {
      if (typeof name === 'string' && !(name in target) && name !== 'then') Reflect.set(target, name, vi.fn())
      return Reflect.get(target, name)
    },
  })
}

const services = <T extends object>(written: { [Name in keyof T]?: Partial<T[Name]> }): T =>
  new Proxy(written as T, {
    get(target, name) {
      const service = Reflect.get(target, name) ?? {}
      Reflect.set(target, name, service)
      return quiet(service)
    },
  })

/**
 * Runs the code under test in a page of a simulated phone, which records all calls:
 *
 *     const phone = fakePhone({ window: 'home' })
 *     pelDorouteVux({ url: 'goods/search', name: 'search', openType: 'win' })
 *     expect(phone.opened).toMatchObject([{ name: 'search' }])
 *
 * It is an Android phone with a good connection, all permissions and an empty storage. A test changes what it needs:
 * `phone.facts.connectionType = 'none'`, `phone.device.scanner.open = async () => …`.
 */
export function fakePhone(start: Partial<PageStart> = {}) {
  const page: PageStart = { window: 'root', frame: '', page: '', pageParam: {}, title: '', bounces: false, ...start }
  const files = new Map<string, string | Blob>()
  const granted = (name: string) => [{ name, granted: true }]
  const facts = {
    systemType: 'android' as Device['facts']['systemType'],
    systemVersion: '14',
    connectionType: 'wifi' as Device['facts']['connectionType'],
    carrier: '',
    darkMode: false,
    appVersion: '1.0.1',
    appName: '小鹿返利',
    appId: 'app',
    deviceId: 'device',
    winWidth: 390,
    winHeight: 844,
    safeTop: 44,
    safeBottom: 34,
  }
  const device = services<Device>({
    facts,
    permissions: { query: granted, request: async (name) => granted(name) },
    files: {
      read: (path) => files.get(path) as string | undefined,
      write: (path, data) => void files.set(path, data),
      exists: (path) => files.has(path),
      remove: (path) => void files.delete(path),
      blob: (path) => (files.has(path) ? new Blob([files.get(path)!]) : undefined),
    },
    preferences: { get: async () => '' },
    clipboard: { get: async () => '', set: async () => true },
  })
  const partners = services<Partners>({})

  let awaited: AnswerListener | undefined

  const phone = {
    facts,
    device,
    partners,
    /** Names of the open windows, the one in front last. */
    windows: [...new Set(['root', page.window])],
    /** Windows, frames and frame groups, in the order in which they were opened. */
    opened: [] as (WindowOptions | FrameOptions | FrameGroupOptions)[],
    /** Names of closed windows and frames; empty if the page closed its own. */
    closed: [] as string[],
    toasts: [] as string[],
    scripts: [] as { window: string; frame: string; name: string; args: unknown[] }[],
    events: [] as { name: string; payload?: unknown }[],
    answers: [] as { name: string; payload?: unknown }[],
    host: {} as Host,
    /** Sends an event to the page. */
    tell: tellEvent,
    /**
     * Answers the page in place of the popup that it opened last. Without a name, that popup closes without an answer.
     */
    answer(name?: string, payload?: unknown) {
      if (name) tellAnswer(name, payload)
      awaited?.(name ? { name, payload } : undefined)
      awaited = undefined
    },
  }

  phone.host = quiet<Host>({
    device,
    partners,
    isOpen: () => true,
    finish: (work) => work,
    windowNames: () => phone.windows,
    openWin(options, onAnswer) {
      awaited = onAnswer
      phone.opened.push(options)
      phone.windows = [...phone.windows.filter((name) => name !== options.name), options.name]
    },
    openFrame(options, onAnswer) {
      awaited = onAnswer
      phone.opened.push(options)
    },
    frameNames: () => phone.opened.map(({ name }) => name).filter((name) => !phone.closed.includes(name)),
    openFrameGroup: (options) => void phone.opened.push(options),
    closeWin: (name = '') => void phone.closed.push(name),
    closeFrame: (name = '') => void phone.closed.push(name),
    toast: ({ msg }) => void phone.toasts.push(msg),
    execScript: (window, frame, name, args) => void phone.scripts.push({ window, frame, name, args }),
    sendEvent(name, payload) {
      phone.events.push({ name, payload })
      tellEvent(name, payload)
    },
    lastNews: (name) => phone.events.findLast((event) => event.name === name)?.payload,
    answer: (name, payload) => void phone.answers.push({ name, payload }),
  })

  localStorage.clear()
  forgetListeners()
  beginPage(page, phone.host)
  return phone
}
