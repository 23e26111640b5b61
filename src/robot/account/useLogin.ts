import { reactive } from 'vue'
import { H } from '@/engine/page'
import { noReply, pelDodownloadImageVux, pelDoisJurisdictionVux, reading, siteUrl, wait } from '@/core'
import { toast } from '@/kit'
import type { RobotSubscription } from '../records'
import { accountIn, askForCode, askForLogin, changeLogin, type ServiceAccount } from './service'

/**
 * Milliseconds: how long a QR code is valid, how long to wait for an answer, and how long to wait before asking again.
 */
const codeLifetime = 120_000
const answerTimeout = 16_000
const retryDelay = 3000

/**
 * - `waiting`: the QR code has been requested
 * - `scanning`: the QR code is shown, and hasn't been scanned yet
 * - `expired`: the QR code is too old, or couldn't be loaded
 * - `confirming`: the user has to confirm the login in WeChat
 * - `entering`: the account is logged in, and the popup is about to close
 */
type Step = 'closed' | 'waiting' | 'scanning' | 'expired' | 'confirming' | 'entering'

interface Hooks {
  /** The subscription of the user who adds the account. */
  user: () => RobotSubscription | undefined
  /** Called when the service reports the account. */
  onAccount: (account: ServiceAccount) => void
  /** Called when the popup has closed after a login, with whether the account is online. */
  onEntered: (isOnline: boolean) => void
}

/** The popup in which a WeChat account logs in to the robot. */
export function useLogin({ user, onAccount, onEntered }: Hooks) {
  const login = reactive({
    step: 'closed' as Step,
    /** The address of the QR code's picture. */
    code: '',
    /** The next action of the user in WeChat. */
    hint: '',
  })

  /** The number of the current step. Answers, loops and timers of earlier steps see that it has changed, and stop. */
  let currentStep = 0
  const begin = (step: Step) => {
    login.step = step
    return ++currentStep
  }
  const close = () => void begin('closed')

  async function enter(isOnline: boolean) {
    const ownStep = begin('entering')
    login.hint = ''
    await reading()
    if (ownStep !== currentStep) return
    close()
    toast.success('登录成功')
    onEntered(isOnline)
  }

  function accept(account: ServiceAccount, isOnline = true) {
    onAccount(account)
    void enter(isOnline)
  }

  function fail(msg?: string) {
    close()
    H.toast(msg || noReply)
  }

  /** Asks the service again and again, until the user has scanned the QR code or confirmed the login in WeChat. */
  async function untilLoggedIn(ownStep: number) {
    const isCodeShown = login.step === 'scanning'
    while (ownStep === currentStep) {
      const reply = await Promise.race([askForLogin(user()), wait(answerTimeout).then(() => undefined)])
      const account = accountIn(reply)
      // A scan also counts if its answer comes after the popup was closed or the code has expired.
      const isLateScan = isCodeShown && ['closed', 'expired'].includes(login.step)
      if (account && (ownStep === currentStep || isLateScan)) return accept(account)
      if (ownStep !== currentStep) return
      const isWaiting = !reply || (Number(reply.status) === 0 && reply.msg === '未扫码')
      if (!isWaiting) return fail(reply.msg)
      await wait(retryDelay)
    }
  }

  async function expire(ownStep: number, then: () => void) {
    await wait(codeLifetime)
    if (ownStep === currentStep) then()
  }

  async function getQrcode() {
    const waitingStep = begin('waiting')
    login.code = ''
    const reply = await askForCode()
    const account = accountIn(reply)
    if (account && (waitingStep === currentStep || login.step === 'closed'))
      return accept(account, Number(account.weapp_robot_status) !== 2)
    if (waitingStep !== currentStep) return
    if (!reply) {
      begin('expired')
      return H.toast(noReply)
    }
    if (Number(reply.status) !== 1) return fail(reply.msg)
    login.code = reply.data?.qrcode ?? ''
    if (!login.code && reply.msg) H.toast(reply.msg)
    const scanningStep = begin('scanning')
    void expire(scanningStep, () => begin('expired'))
    await untilLoggedIn(scanningStep)
  }

  /** Logs the account out: the service has it already, or would have it as soon as the user confirms in WeChat. */
  async function cancel() {
    const isOnline = login.step === 'entering'
    close()
    const reply = await changeLogin('2')
    if (Number(reply?.status) === 1) return onEntered(false)
    H.toast(reply?.msg || noReply)
    if (isOnline) onEntered(true)
  }

  const closePopup = () => (login.step === 'confirming' || login.step === 'entering' ? void cancel() : close())
  addEventListener('pagehide', closePopup)

  return {
    login,
    getQrcode,
    close: closePopup,
    enter,
    /** Waits until the user confirms in WeChat that the account logs in again. */
    async confirm(hint = '') {
      const ownStep = begin('confirming')
      login.hint = hint
      void expire(ownStep, () => {
        H.toast('登录超时，请重试')
        void cancel()
      })
      await untilLoggedIn(ownStep)
    },
    async imgload() {
      if (!login.code || !(await pelDoisJurisdictionVux('storage'))) return
      const poster = `${siteUrl()}index.php?s=/newapi/billing_robot/establishPoster&image=${encodeURIComponent(login.code)}`
      await pelDodownloadImageVux(poster, 'jpg', '保存图片成功')
    },
  }
}
