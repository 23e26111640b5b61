import { expect, type FrameLocator, type Locator, type Page } from '@playwright/test'
import { signIn, userByMobile, type Office } from '../../backoffice/index.ts'
import type { Route } from '../../src/core/open'
import type { Plain, WindowOptions } from '../../src/engine/contract'
import type { Settings } from '../../src/engine/device/settings'
import type { Failure } from '../../src/engine/phone/phone'
import { times } from '../../src/engine/taps'

type Key = 'leave' | 'comeBack' | 'shake' | 'restart'

interface PhoneDocument extends Record<Key, () => void> {
  settings: Settings
  failures: Failure[]
  back(): boolean
  windows(): string[]
  open(options: WindowOptions): void
}

declare global {
  interface Window {
    /** The functions and settings that the phone's document offers to journeys. */
    phone: PhoneDocument
  }
}

const named = (attribute: string, name: string) =>
  name.endsWith('*') ? `[${attribute}^="${name.slice(0, -1)}"]` : `[${attribute}="${name}"]`

/** The build puts these marks around the names of a page and its folder. */
const pagePath = (route: Route) => route.replace(/[^/]+/g, 'pelDo$&Vux')

/** The phone in the browser, with the actions of its user and those that come from outside. */
export class Phone {
  constructor(
    readonly document: Page,
    readonly office: Office,
  ) {}

  /** The page of a window. `goods-details*` means the newest window whose name starts so. */
  page(window: string): FrameLocator {
    return this.frame(window, '')
  }

  /** The page of a frame, in a group or not. */
  frame(window: string, frame: string): FrameLocator {
    const pages = `.window:not(.gone) iframe${named('data-window', window)}${named('data-frame', frame)}`
    return this.document.locator(pages).last().contentFrame()
  }

  /** The short message that the phone shows. */
  toast(): Locator {
    return this.document.locator('[role=status]:not(.toast-leave-active)')
  }

  /** The names of the open windows, the one in front last. */
  windows(): Promise<string[]> {
    return this.document.evaluate(() => window.phone.windows())
  }

  /** Waits until the launch picture has gone: from then on the app can be used. */
  async started() {
    await this.document.locator('.launch').waitFor({ state: 'detached' })
    // If a user is logged in, waits until the user's record is stored, but not forever: the server may be silent.
    const isKnown = () => !localStorage.getItem('app:uid') || localStorage.getItem('app:agentType') !== null
    await this.document.waitForFunction(isKnown, undefined, { timeout: 15_000 }).catch(() => undefined)
  }

  /** Opens a page in a window of this name. */
  open(name: string, route: Route, pageParam: Plain = {}) {
    const options = { name, page: pagePath(route), pageParam }
    return this.document.evaluate((options) => window.phone.open(options), options)
  }

  /** Changes settings of the device panel. */
  settings(change: Partial<Settings>) {
    return this.document.evaluate((change) => void Object.assign(window.phone.settings, change), change)
  }

  /** The user copies a text in another app. */
  copyOutside(text: string) {
    return this.settings({ clipboard: text })
  }

  /** The text in the clipboard. */
  clipboard(): Promise<string> {
    return this.document.evaluate(() => window.phone.settings.clipboard)
  }

  /** Restarts the app with the account of this phone number logged in. */
  async loginAs(mobile: string) {
    await this.document.evaluate((stored) => Object.assign(localStorage, stored), session(this.office, mobile))
    await this.restart()
  }

  /** Waits for the text message to this phone number, and returns its code. */
  async smsCode(mobile: string): Promise<string> {
    await expect.poll(() => this.office.sms[0]?.mobile).toBe(mobile)
    return this.office.sms[0].code
  }

  /** Logs in by SMS code in the login that the app has opened. Only phones without a SIM card (`carrier: ''`) ask for one. */
  async loginBySms(mobile: string) {
    const login = this.page('login')
    await login.getByText('我已阅读并同意').tap()
    await login.getByText('手机号码登录').tap()
    const form = this.page('login-phone')
    await form.getByPlaceholder('请输入您的手机号码').fill(mobile)
    await form.getByText('获取验证码').tap()
    await form.getByPlaceholder('请输入验证码').fill(await this.smsCode(mobile))
    await form.getByText('确认登录').tap()
  }

  /** A finger taps twice on one spot. `pause` is the time between both taps, in milliseconds. */
  async tapTwice(element: Locator, pause = 150) {
    await element.tap({ trial: true })
    const { x, y, width, height } = (await element.boundingBox())!
    const middle = { x: x + width / 2, y: y + height / 2 }
    // Users need this time to see what they tap. The app ignores earlier taps.
    await this.document.waitForTimeout(times.reaction)
    // The second tap doesn't wait until the app has dealt with the first one.
    const first = this.tapAt(middle)
    await this.document.waitForTimeout(pause)
    await Promise.all([first, this.tapAt(middle)])
  }

  /** Taps a point of the screen. Unlike `locator.tap()` it takes as long as a real tap, so the app may ignore it. */
  async tapAt(point: { x: number; y: number }) {
    const finger = await this.#finger()
    const down = finger.touch('touchStart', [point])
    await this.document.waitForTimeout(60)
    await Promise.all([down, finger.touch('touchEnd', [])])
    await finger.leave()
  }

  async #finger() {
    const session = await this.document.context().newCDPSession(this.document)
    return {
      touch: (type: 'touchStart' | 'touchMove' | 'touchEnd', touchPoints: { x: number; y: number }[]) =>
        session.send('Input.dispatchTouchEvent', { type, touchPoints }),
      leave: () => session.detach(),
    }
  }

  /** Moves a finger over the screen from one point to another, where it rests for `stay` milliseconds. */
  async swipe(from: { x: number; y: number }, to: { x: number; y: number }, stay = 0) {
    const steps = 8
    await this.rest()
    const { touch, leave } = await this.#finger()
    const at = (step: number) => ({
      x: from.x + ((to.x - from.x) * step) / steps,
      y: from.y + ((to.y - from.y) * step) / steps,
    })
    await touch('touchStart', [from])
    for (let step = 1; step <= steps; step++) await touch('touchMove', [at(step)])
    await this.document.waitForTimeout(stay)
    await touch('touchEnd', [])
    await leave()
  }

  /** Waits until the launch picture is gone and no window moves. Drags don't work before that. */
  async rest() {
    await this.document.waitForFunction(
      () =>
        !document.querySelector('.launch') &&
        [...document.querySelectorAll('.window')].every((window) => !window.getAnimations().length),
    )
  }

  /** The back key. */
  async back() {
    // The app ignores the back key for a moment after a window has closed by itself.
    while (!(await this.document.evaluate(() => window.phone.back())));
  }

  /** Another app comes to the front. */
  leave = () => this.#press('leave')
  comeBack = () => this.#press('comeBack')
  shake = () => this.#press('shake')
  /** Ends the app and opens it again. */
  restart = () => this.#press('restart')

  #press(key: Key) {
    return this.document.evaluate((key) => window.phone[key](), key)
  }

  /** The uncaught errors of all pages since the last call. */
  failures(): Promise<Failure[]> {
    return this.document.evaluate(() => window.phone.failures.splice(0))
  }
}

/** What the app stores for a login. It also says that the app has offered to bind a WeChat account today. */
export function session(office: Office, mobile: string) {
  const user = userByMobile(office, mobile)
  if (!user) throw new Error(`Nobody has the phone number ${mobile}`)
  const now = office.now()
  const kept = { ...signIn(office, user), loginTime: now, [`lastAdlayerTime${user.uid}bindWx`]: now }
  return Object.fromEntries(Object.entries(kept).map(([key, value]) => [`app:${key}`, JSON.stringify(value)]))
}
