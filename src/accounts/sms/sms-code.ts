import { md5 } from 'js-md5'
import { reactive } from 'vue'
import { build } from '@config'
import { callServer, noReply, pelDoajaxRequestVux, phoneNow, wait, type ServerReply, type Value } from '@/core'
import { H } from '@/engine/page'
import { solveCaptcha } from '../captcha'

/** The reply to a code that was sent, and whose account the number has. */
export interface SmsReply extends ServerReply {
  isuser?: Value
  user?: { avatar: string; username: { username: string } }
}

/** Seconds until the next code. */
const pause = 60
/** The solved puzzle is seen for a moment before the call goes out. */
const puzzleTime = 1200

/** Whether the server wants a puzzle solved before each code; nothing when it didn't answer. */
async function needsPuzzle(): Promise<boolean | undefined> {
  const reply = await pelDoajaxRequestVux<Value>('mobile_verify_code/getCodeSite', 'GET')
  return reply && Number(reply.data) === 1
}

const signOf = (mobile: string) => md5(mobile + build.serverAuthCode + build.smsSignSuffix)

/**
 * SMS codes for one page, which also holds a `<CaptchaLayer>`:
 *
 *     const sms = useSmsCode()
 *     if (await sms.request(mobile)) sms.count()
 *
 * No second code can be asked for while one is on its way, nor after it went out until `count` has run down.
 */
export function useSmsCode(type: 'verify' | 'register' = 'verify') {
  let puzzle = needsPuzzle()

  async function send(mobile: string): Promise<SmsReply | undefined> {
    const isWanted = (await puzzle) ?? (await (puzzle = needsPuzzle()))
    // The code would be waited for just as long.
    if (isWanted === undefined) return void H.toast(noReply)
    if (isWanted && !(await solveCaptcha())) return undefined
    if (isWanted) await wait(puzzleTime)
    const sign = isWanted ? signOf(mobile) : undefined
    return callServer<unknown>('mobile_verify_code/index', { mobile, type, sign }, 'GET')
  }

  const sms = reactive({
    /** Seconds until another code can be asked for. */
    left: 0,
    wasSent: false,
    isLocked: false,

    /** Asks for a code. There is a reply when it is on its way to the number. */
    async request(mobile: string, toastAt: 'middle' | 'bottom' = 'middle'): Promise<SmsReply | undefined> {
      if (sms.isLocked || sms.left) return undefined
      sms.isLocked = true
      const reply = await send(mobile)
      if (reply) H.toast(reply.msg, toastAt)
      sms.isLocked = reply?.code === 1
      sms.wasSent ||= sms.isLocked
      return sms.isLocked ? reply : undefined
    },

    /** Lets the next code wait. */
    count() {
      const end = phoneNow() + pause * 1000
      sms.left = pause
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
