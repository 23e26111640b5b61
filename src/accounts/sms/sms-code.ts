import { md5 } from 'js-md5'
import { reactive } from 'vue'
import { build } from '@config'
import { callServer, noReply, pelDoajaxRequestVux, phoneNow, wait, type ServerReply, type Value } from '@/core'
import { H } from '@/engine/page'
import { solveCaptcha } from '../captcha'

/** The reply after a code was sent. If the number has an account, `isuser` is 1 and `user` is its owner. */
export interface SmsReply extends ServerReply {
  isuser?: Value
  user?: { avatar: string; username: { username: string } }
}

/** How many seconds the user has to wait for the next code. */
const waitTime = 60
/** For how many milliseconds the solved puzzle stays visible before the code is requested. */
const puzzleTime = 1200

/** Whether the server wants a solved puzzle before each code. `undefined` if there was no answer. */
async function needsPuzzle(): Promise<boolean | undefined> {
  const reply = await pelDoajaxRequestVux<Value>('mobile_verify_code/getCodeSite', 'GET')
  return reply && Number(reply.data) === 1
}

const signOf = (mobile: string) => md5(mobile + build.serverAuthCode + build.smsSignSuffix)

/**
 * SMS codes for one page. The page also needs a `<CaptchaLayer>`:
 *
 *     const sms = useSmsCode()
 *     if (await sms.request(mobile)) sms.count()
 *
 * The user can't request another code while a request is running, nor until the countdown has ended.
 */
export function useSmsCode(type: 'verify' | 'register' = 'verify') {
  let puzzle = needsPuzzle()

  async function send(mobile: string): Promise<SmsReply | undefined> {
    const isNeeded = (await puzzle) ?? (await (puzzle = needsPuzzle()))
    // Without a connection the request for the code would fail, too.
    if (isNeeded === undefined) return void H.toast(noReply)
    if (isNeeded && !(await solveCaptcha())) return undefined
    if (isNeeded) await wait(puzzleTime)
    const sign = isNeeded ? signOf(mobile) : undefined
    return callServer<unknown>('mobile_verify_code/index', { mobile, type, sign }, 'GET')
  }

  const sms = reactive({
    /** The seconds until the user can request another code. */
    left: 0,
    wasSent: false,
    isLocked: false,

    /** Requests a code for a number. Resolves to the reply if the code was sent, otherwise to `undefined`. */
    async request(mobile: string, toastAt: 'middle' | 'bottom' = 'middle'): Promise<SmsReply | undefined> {
      if (sms.isLocked || sms.left) return undefined
      sms.isLocked = true
      const reply = await send(mobile)
      if (reply) H.toast(reply.msg, toastAt)
      sms.isLocked = reply?.code === 1
      sms.wasSent ||= sms.isLocked
      return sms.isLocked ? reply : undefined
    },

    /** Starts the countdown until the next code. */
    count() {
      const end = phoneNow() + waitTime * 1000
      sms.left = waitTime
      const clock = setInterval(() => {
        sms.left = Math.max(0, Math.round((end - phoneNow()) / 1000))
        if (sms.left) return
        clearInterval(clock)
        sms.isLocked = false
      }, 1000)
    },
  })
  return sms
}

export type SmsCode = ReturnType<typeof useSmsCode>
