import { onScopeDispose, reactive } from 'vue'
import { H } from '@/engine/page'
import { noReply, pelDodownloadImageVux, pelDoisJurisdictionVux, reading, siteUrl, wait } from '@/core'
import { toast } from '@/kit'
import type { RobotSubscription } from '../records'
import { accountIn, askForCode, askForLogin, changeLogin, type ServiceAccount } from './service'

/** How long a code is good, how long an answer is waited for, and when to ask again. */
const codeTime = 120_000
const patience = 16_000
const pause = 3000

/**
 * - `waiting`: a code has been asked for
 * - `scanning`: it is shown until somebody scans it
 * - `expired`: nobody did, or none came
 * - `confirming`: the owner is asked on their phone
 * - `entering`: logged in, and about to be shown so
 */
type Step = 'closed' | 'waiting' | 'scanning' | 'expired' | 'confirming' | 'entering'

interface Hooks {
  /** Whose account it will be. */
  user: () => RobotSubscription | undefined
  /** The service has an account. */
  onAccount: (account: ServiceAccount) => void
  /** It is shown as online, or as offline, from now on. */
  onEntered: (isOnline: boolean) => void
}

/** The window in which a WeChat account is logged in to the robot. */
export function useLogin({ user, onAccount, onEntered }: Hooks) {
  const login = reactive({
    step: 'closed' as Step,
    /** The picture of the code. */
    code: '',
    /** What the owner has to do on their phone. */
    hint: '',
  })

  /** What is begun ends what ran before: a later answer, a later round, a timer. */
  let attempt = 0
  const begin = (step: Step) => {
    login.step = step
    return ++attempt
  }
  const close = () => void begin('closed')
  onScopeDispose(close)

  async function enter(isOnline: boolean) {
    const mine = begin('entering')
    login.hint = ''
    await reading()
    if (mine !== attempt) return
    close()
    toast.success('登录成功')
    onEntered(isOnline)
  }

  function take(account: ServiceAccount, isOnline = true) {
    onAccount(account)
    void enter(isOnline)
  }

  function fail(msg?: string) {
    close()
    H.toast(msg || noReply)
  }

  /** Asks until somebody has scanned the code or agreed on their phone. */
  async function untilScanned(mine: number) {
    while (mine === attempt) {
      const reply = await Promise.race([askForLogin(user()), wait(patience).then(() => undefined)])
      const account = accountIn(reply)
      // Also once the window is closed or the code too old: the service has the account by now.
      if (account && (mine === attempt || ['closed', 'expired'].includes(login.step))) return take(account)
      if (mine !== attempt) return
      const isWaiting = !reply || (Number(reply.status) === 0 && reply.msg === '未扫码')
      if (!isWaiting) return fail(reply.msg)
      await wait(pause)
    }
  }

  async function expire(mine: number, then: () => void) {
    await wait(codeTime)
    if (mine === attempt) then()
  }

  async function getQrcode() {
    const asked = begin('waiting')
    login.code = ''
    const reply = await askForCode()
    const account = accountIn(reply)
    if (account && (asked === attempt || login.step === 'closed'))
      return take(account, Number(account.weapp_robot_status) !== 2)
    if (asked !== attempt) return
    if (!reply) {
      begin('expired')
      return H.toast(noReply)
    }
    if (Number(reply.status) !== 1) return fail(reply.msg)
    login.code = reply.data?.qrcode ?? ''
    if (!login.code && reply.msg) H.toast(reply.msg)
    const mine = begin('scanning')
    void expire(mine, () => begin('expired'))
    await untilScanned(mine)
  }

  return {
    login,
    getQrcode,
    /** Whoever closes the window while an account comes in doesn't want it online. */
    close() {
      if (login.step === 'entering') void changeLogin('2')
      close()
    },
    enter,
    /** The owner has to agree on their phone that the account comes back. */
    async confirm(hint = '') {
      const mine = begin('confirming')
      login.hint = hint
      void expire(mine, () => fail('登录超时，请重试'))
      await untilScanned(mine)
    },
    async imgload() {
      if (!login.code || !(await pelDoisJurisdictionVux('storage'))) return
      const poster = `${siteUrl()}index.php?s=/newapi/billing_robot/establishPoster&image=${encodeURIComponent(login.code)}`
      await pelDodownloadImageVux(poster, 'jpg', '保存图片成功')
    },
  }
}
