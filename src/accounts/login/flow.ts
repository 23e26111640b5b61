import {
  callServer,
  isOn,
  openPage,
  pelDoaddTaskScoreVux,
  pelDoisNullVux,
  pelDorouteVux,
  setting,
  stored,
  type ServerReply,
  type Value,
} from '@/core'
import { H, storage } from '@/engine/page'
import { isOutside, outsideTypes, type LoginRecord, type OutsideRecord, type PhoneRecord } from './record'
import { isSession, pelDostorageUserInfoVux } from './session'

/*
 * The steps of a login:
 *
 *   phone number ──▶ login ──────────────────────────────────────────────────────────▶ session
 *                      └─ no account ──▶ inviter ──▶ register ──▶ session
 *   outside account ──▶ bind ────────────────────────────────────────────────────────▶ session
 *                         └─ no account ──▶ phone page ──▶ verify ──▶ inviter ──▶ register ──▶ session
 *
 * Each step resolves when it is finished on this page: to `true` if the user is logged in, and to `false` if not. It
 * resolves to `undefined` if there was no reply, or if another window continues. Then the page keeps the user's input.
 */
type LoginResult = Promise<boolean | undefined>

/** The purpose for which the server verifies a phone number. */
const verifyName = 'fastLogin'

export const openPhonePage = (pageParam: Partial<LoginRecord> = {}) =>
  openPage('login/login-phone', pageParam, { swipeBack: false })

/** Continues a login after the user has typed a phone number and a code. */
export const pelDologinCommonVux = (record: LoginRecord): LoginResult =>
  isOutside(record) ? pelDothirdPartyVerifVux(record) : fastLogin(record)

/**
 * The reply to the latest code of a new user. The server accepts each code only once. If the user goes back before the
 * registration is finished and sends the code again, this reply is used.
 */
let lastProof: { key: string; reply: ServerReply<VerifiedNumber> } | undefined

async function fastLogin(record: PhoneRecord): LoginResult {
  const { type, mobile, code, inviteCode } = record
  const key = `${mobile} ${code}`
  const reply =
    lastProof?.key === key
      ? lastProof.reply
      : await callServer<VerifiedNumber>('user/fastLogin', { type, mobile, code, inviteCode, verifyName })
  if (reply?.code === newUserCode) lastProof = { key, reply }
  return reply && enter(record, reply)
}

/** The server's reply for a phone number that the user has verified. */
export interface VerifiedNumber {
  mobile: string
  verifyToken?: string
}

/** The `code` of a reply for a phone number without an account. */
const newUserCode = 3

/** Logs in the owner of a verified phone number. If the number has no account, the user is registered. */
export async function enter(record: PhoneRecord, { code, msg, data }: ServerReply<VerifiedNumber>): LoginResult {
  if (msg) H.toast(msg)
  if (code === newUserCode) {
    const username = record.username || record.mobile
    return pelDoregisterCommonVux({ ...record, username, verifyToken: data.verifyToken })
  }
  return code === 1 && pelDostorageUserInfoVux(data)
}

export async function pelDothirdPartyVerifVux(record: OutsideRecord): LoginResult {
  const reply = await callServer<{ isuser?: Value }>('user/thirdPartyVerif', record)
  if (!reply) return undefined
  // If the user has left the page since they requested the code, the record doesn't say whether the number is known.
  if (reply.code !== 0) return pelDoregisterCommonVux({ ...record, isuser: reply.data?.isuser ?? record.isuser })
  H.toast(reply.msg)
  return false
}

/** Registers a new user. If the operator asks for inviters, the page for that opens first. */
export async function pelDoregisterCommonVux(record: LoginRecord): LoginResult {
  const hasAccount = isOutside(record) && isOn(record.isuser)
  const asksInviter = ['1', '2'].includes(String(setting().register?.inviteCode))
  if (hasAccount || !asksInviter) return pelDoregisterCommon2Vux(record)
  openPage('login/invitation', record, { name: 'user-invitation' })
  return undefined
}

export const pelDoregisterCommon2Vux = (record: LoginRecord): LoginResult =>
  isOutside(record) ? pelDouploadWxUserInfoVux(record) : register(record)

async function register(record: PhoneRecord): LoginResult {
  const reply = await callServer('user/register', { ...record, verifyName })
  if (!reply) return undefined
  const isDone = isSession(reply.data)
  H.toast(isDone ? '登录成功' : reply.msg || '注册失败')
  if (isDone) storage.set('loginType', '')
  return pelDostorageUserInfoVux(reply.data)
}

const numberOf = ({ type }: OutsideRecord) => outsideTypes.indexOf(type)

export async function pelDouploadWxUserInfoVux(record: OutsideRecord): LoginResult {
  const reply = await callServer('user_bind/bindRequest', { ...record, type: numberOf(record) })
  if (!reply) return undefined
  H.toast(reply.msg)
  if (!isSession(reply.data)) return false
  storage.set('loginType', numberOf(record))
  return pelDostorageUserInfoVux(reply.data)
}

/**
 * The `data` of `user_bind/bind` if the outside account can't be bound: another user has it, or no user has it and
 * nobody is logged in.
 */
const bindProblems = { taken: 4, noAccount: 1 }

const partners = { wechat: '微信', qq: 'QQ', taobao: '淘宝' }

const showAlreadyBound = ({ type }: OutsideRecord) =>
  pelDorouteVux({
    title: '公共提示弹窗',
    url: 'layer/hint',
    name: 'hint',
    openType: 'frame',
    pageParam: { title: '绑定失败', rule: `该${partners[type]}已经绑定!` },
  })

/** Binds an outside account to the current user. If no user is logged in, it logs in the owner of the account. */
export async function pelDouploadUserVux(record: OutsideRecord): LoginResult {
  const { unionid, accessToken } = record
  const fields = { type: numberOf(record), unionid, accessToken }
  const reply = await callServer('user_bind/bind', fields)
  if (!reply) return undefined
  const { code, msg, data } = reply
  const isTask = msg === '绑定成功' && record.type === 'wechat'
  if (isTask) void pelDoaddTaskScoreVux('wechat')
  if (Number(data) === bindProblems.taken) {
    showAlreadyBound(record)
    return false
  }
  // The message about the points of the task is in the middle.
  H.toast(msg, isTask ? 'bottom' : 'middle')
  // The stored number saves the user some typing. The SMS code will prove that it is theirs.
  if (Number(data) === bindProblems.noAccount) openPhonePage({ ...record, mobile: stored('shanYanPhoneNumber') })
  if (code !== 1) return false
  H.sendEvent('userSiteImpowerSuccess')
  if (pelDoisNullVux(data)) return false
  return pelDostorageUserInfoVux(data)
}
