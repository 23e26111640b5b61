import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test as base, type Page } from '@playwright/test'
import { createServer, inFolder, Office, Store } from '../../backoffice/index.ts'
import type { Settings } from '../../src/engine/device/settings'
import { Phone, session } from './phone'

export { expect }

interface Options {
  /** True for a phone on which the app has never run: the guide comes first, and the phone asks for permissions. */
  firstRun: boolean
  /** What the device panel says when the app starts. */
  settings: Partial<Settings>
  /** The phone number of an account that is logged in from the start. */
  account: string
}

interface Fixtures {
  /** The back office of this journey, and of no other. */
  office: Office
  phone: Phone
  /** Somebody else's phone, on which the account of this phone number is logged in. */
  lend: (account: string) => Promise<Phone>
}

/** Switches a phone on. What its pages leave uncaught is added to the failures. */
async function start(page: Page, office: Office, stored: Record<string, string>, failures: unknown[]) {
  // Only before the first start: what the app stores later is its own.
  await page.addInitScript((stored) => {
    // Pages of other people have no storage at all.
    if (window !== top || sessionStorage.isPrepared) return
    Object.assign(localStorage, stored)
    sessionStorage.isPrepared = 'true'
  }, stored)
  page.on('pageerror', (failure) => failures.push(failure.stack ?? failure.message))
  await page.goto('/')
  await page.waitForFunction(() => window.phone.open)
  return new Phone(page, office)
}

const known = { 'preference:showGuide': 'true', 'preference:userPrivacy': 'true' }

/**
 * A journey: somebody with a phone.
 *
 *     test.use({ account: '13800000004' })
 *
 *     test('a slow server shows a skeleton', async ({ phone, office }) => {
 *       office.faults.delay('goods/details', 2000)
 *       await phone.frame('root', 'home').getByText('…').tap()
 *     })
 *
 * It fails when a page left a failure uncaught, and when the app called an endpoint that nobody has written.
 */
export const test = base.extend<Options & Fixtures>({
  firstRun: [false, { option: true }],
  settings: [{}, { option: true }],
  account: ['', { option: true }],

  office: async ({}, use) => {
    const folder = mkdtempSync(join(tmpdir(), 'office-'))
    const office = new Office(inFolder(join(folder, 'uploads')))
    const store = new Store(office, folder)
    const advance = office.advance.bind(office)
    // Nobody waits until the notices of all those days have left the screen.
    office.advance = (ms) => {
      Object.assign(office.phones, { push: () => undefined })
      advance(ms)
      // What happened together is told at the end.
      queueMicrotask(() => Reflect.deleteProperty(office.phones, 'push'))
    }
    await use(office)
    store.close()
    rmSync(folder, { recursive: true })
  },

  baseURL: async ({ office }, use) => {
    const { url, close } = await createServer(office, { app: 'dist' })
    await use(url)
    await close()
  },

  phone: async ({ page, office, firstRun, settings, account }, use) => {
    const stored = {
      ...(!firstRun && known),
      'panel:settings': JSON.stringify({ permission: firstRun ? 'ask' : 'granted', ...settings }),
      ...(account && session(office, account)),
    }
    const failures: unknown[] = []
    const phone = await start(page, office, stored, failures)
    await use(phone)

    // The next journey in this browser finds the same clipboard, and only who is in front may write to it.
    await page.evaluate(() => {
      window.focus()
      return navigator.clipboard.writeText('')
    })
    failures.push(...(await phone.failures()), ...office.failures)
    expect(failures, 'nothing failed unnoticed').toEqual([])
    expect(office.missing, 'the back office knows every endpoint').toEqual([])
  },

  lend: async ({ browser, office }, use) => {
    const failures: unknown[] = []
    const phones: Phone[] = []
    await use(async (account) => {
      const context = await browser.newContext()
      const granted = { 'panel:settings': JSON.stringify({ permission: 'granted' }) }
      const stored = { ...known, ...granted, ...session(office, account) }
      phones.push(await start(await context.newPage(), office, stored, failures))
      return phones.at(-1)!
    })
    for (const phone of phones) {
      failures.push(...(await phone.failures()))
      await phone.document.context().close()
    }
    expect(failures, 'nothing failed unnoticed').toEqual([])
  },
})
