import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test as base, type Page } from '@playwright/test'
import { createServer, inFolder, Office, Store } from '../../backoffice/index.ts'
import type { Settings } from '../../src/engine/device/settings'
import { Phone, session } from './phone'

export { expect }

interface Options {
  /** True for a phone on which the app has never run. The app starts with the guide, and the phone asks for permissions. */
  firstRun: boolean
  /** The settings of the device panel when the app starts. */
  settings: Partial<Settings>
  /** The phone number of an account that is logged in from the start. */
  account: string
}

interface Fixtures {
  /** The back office. Each journey has its own. */
  office: Office
  phone: Phone
  /** Starts another phone, on which the account of this phone number is logged in. */
  lend: (account: string) => Promise<Phone>
}

/** Starts the app on a phone. Uncaught errors are added to `failures`. */
async function start(page: Page, office: Office, stored: Record<string, string>, failures: unknown[]) {
  // Only at the first start, so that it doesn't replace what the app stores later.
  await page.addInitScript((stored) => {
    // Outside pages may have no storage at all.
    if (window !== top || sessionStorage.isPrepared) return
    Object.assign(localStorage, stored)
    sessionStorage.isPrepared = 'true'
  }, stored)
  page.on('pageerror', (failure) => failures.push(failure.stack ?? failure.message))
  await page.goto('/')
  await page.waitForFunction(() => window.phone.open)
  return new Phone(page, office)
}

const notFirstRun = { 'preference:showGuide': 'true', 'preference:userPrivacy': 'true' }

/**
 * A journey: a test that uses the app as users do.
 *
 *     test.use({ account: '13800000004' })
 *
 *     test('a slow server shows a skeleton', async ({ phone, office }) => {
 *       office.faults.delay('goods/details', 2000)
 *       await phone.frame('root', 'home').getByText('…').tap()
 *     })
 *
 * It also fails if there was an uncaught error, or if the app has called an endpoint that the back office doesn't have.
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
    // Without notices, as those of all the skipped days would cover the screen for a long time.
    office.advance = (ms) => {
      Object.assign(office.phones, { push: () => undefined })
      advance(ms)
      // The back office sends them in a microtask, so they are switched on again after that.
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
      ...(!firstRun && notFirstRun),
      'panel:settings': JSON.stringify({ permission: firstRun ? 'ask' : 'granted', ...settings }),
      ...(account && session(office, account)),
    }
    const failures: unknown[] = []
    const phone = await start(page, office, stored, failures)
    await use(phone)

    // The next journey in this browser has the same clipboard. Only a page with the focus can write to it.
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
      const stored = { ...notFirstRun, ...granted, ...session(office, account) }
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
