import { randomBytes, randomInt } from 'node:crypto'
import manifest from '../../config/manifest.json' with { type: 'json' }
import { absolute } from '../core/addresses.ts'
import { isLocked, lockedOut, noteTry } from '../core/attempts.ts'
import { isRecent } from '../core/calendar.ts'
import { digest } from '../core/secrets.ts'
import { build, md5 } from '../core/signature.ts'
import { endpoints, ok, refuse, type Call } from '../endpoints.ts'
import { slice, type Office } from '../office.ts'
import { own } from '../own.ts'
import { userByMobile } from './users.ts'

interface SentCode {
  code: string
  /** Milliseconds. */
  time: number
  /** How many wrong codes were entered for this number, from all addresses. */
  guesses?: number
  /** The digest of the call that has used the code. Then `time` is the time of that call. */
  use?: string
}

/** After so many wrong guesses a code is void. Otherwise many phones together could find it out. */
const mostGuesses = 50

const validFor = 10 * 60_000
/** The time between two codes for one number. The app counts down the same time. */
const pause = 60_000

const sms = slice('sms', () => ({
  /** The latest code for each number. */
  codes: {} as Record<string, SentCode>,
  /** When a user last entered the right code for a number, in milliseconds. */
  proved: {} as Record<string, number>,
  /** When the latest codes were sent. */
  sent: [] as number[],
  /** Whether the app asks for a puzzle before each code. `undefined`: only while many codes are sent. */
  captcha: undefined as boolean | undefined,
}))

/** Sets whether the app asks for a puzzle before each code. `undefined`: only while many codes are sent. */
export const askForCaptcha = (office: Office, always?: boolean) => void (sms(office).captcha = always)

const sentLately = (office: Office) => sms(office).sent.filter((time) => isRecent(office, time, validFor)).length

const wantsCaptcha = (office: Office) => sms(office).captcha ?? sentLately(office) >= 5

/** Whether codes need the puzzle. The limit is higher than above, as pages that are already open don't ask for it. */
const needsCaptcha = (office: Office) => sms(office).captcha ?? sentLately(office) >= 10

/** Whether a number has just got a code that wasn't used yet. */
const hasFreshCode = (office: Office, mobile: string) => {
  const sent = own(sms(office).codes, mobile)
  return sent !== undefined && !sent.use && isRecent(office, sent.time, pause)
}

function sendCode(office: Office, mobile: string) {
  const code = String(randomInt(1_000_000)).padStart(6, '0')
  const time = office.now()
  const { codes, proved } = sms(office)
  for (const [old, sent] of Object.entries(codes)) if (sent.time <= time - validFor) delete codes[old]
  for (const [old, proof] of Object.entries(proved)) if (proof <= time - validFor) delete proved[old]
  codes[mobile] = { code, time }
  sms(office).sent = [...sms(office).sent.filter((sent) => sent > time - validFor), time]
  const text = `【${manifest.name}】验证码 ${code}，10分钟内有效。请勿告诉他人。`
  office.phones.text({ mobile, text, code, time })
}

/** Wrong tries count for the number, so that a new code gives no new tries. */
const guess = (mobile: string) => `sms:${mobile}`

/** How long a call whose reply was lost may be repeated with the same code, in milliseconds. */
export const repeatableFor = 2 * 60_000

/** A digest to recognise the call that has used a code. With a secret key, because the call may have a password. */
const key = randomBytes(16).toString('hex')
const identityOf = ({ fields }: Call) => digest(key + JSON.stringify({ ...fields, timestamp: '', signToken: '' }))

/** Checks the code in a call. Only the latest code for the number is right. It stays valid, but wrong codes are counted. */
export function checkCode(call: Call, mobile = call.fields.mobile ?? ''): boolean {
  const { office, fields } = call
  const { codes } = sms(office)
  const sent = own(codes, mobile)
  if (!sent || !isRecent(office, sent.time, sent.use ? repeatableFor : validFor)) return false
  if (isLocked(office, guess(mobile))) return false
  const isRight = noteTry(office, guess(mobile), sent.use ? sent.use === identityOf(call) : sent.code === fields.code)
  if (!isRight) sent.guesses = (sent.guesses ?? 0) + 1
  if (sent.guesses === mostGuesses) delete codes[mobile]
  return isRight
}

/** Like `checkCode`, but uses the code up. For some minutes, only the same call may use it again. */
export function takeCode(call: Call, mobile = call.fields.mobile ?? ''): boolean {
  if (!checkCode(call, mobile)) return false
  const sent = sms(call.office).codes[mobile]
  if (!sent.use) Object.assign(sent, { use: identityOf(call), time: call.office.now() })
  return true
}

/** Whether a code sent to this number was entered in the last minutes. */
export const hasProved = (office: Office, mobile: string) => isRecent(office, sms(office).proved[mobile] ?? 0, validFor)

export const wrongCode = '验证码错误或已过期'

export const isMobile = (text = '') => /^1\d{10}$/.test(text)

export const smsCodes = endpoints({
  'mobile_verify_code/getCodeSite': ({ office }) => ok(wantsCaptcha(office) ? 1 : 0),

  'mobile_verify_code/index': ({ office, siteUrl, fields: { mobile, sign, type } }) => {
    if (!isMobile(mobile)) return refuse('请输入正确的手机号码')
    const isSolved = sign === md5(mobile + build.serverAuthCode + build.smsSignSuffix)
    if (sign ? !isSolved : needsCaptcha(office)) return refuse('请重新打开页面并完成拼图验证')
    if (isLocked(office, guess(mobile))) return lockedOut('验证码')
    const user = userByMobile(office, mobile)
    if (type === 'register' && user) return refuse('该手机号已被使用')
    if (hasFreshCode(office, mobile)) return refuse('验证码已发送，请一分钟后再试')

    sendCode(office, mobile)
    const known = user && {
      isuser: 1,
      user: { avatar: absolute(siteUrl, user.avatar), username: { username: user.username } },
    }
    return { ...ok('', '验证码已发送'), isuser: 0, ...known }
  },

  'mobile_verify_code/checkCode': (call) => {
    const { office, fields } = call
    if (!takeCode(call)) return refuse(wrongCode)
    sms(office).proved[fields.mobile] = office.now()
    return ok('')
  },
})
