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
} from '@/core'
import { H, storage } from '@/engine/page'
import { isOutside, outsideTypes, type LoginRecord, type OutsideRecord, type PhoneRecord } from './record'
import { isSession, pelDostorageUserInfoVux } from './session'

/*
 * The ways into an account:
 *
 *   phone number ──▶ login ──────────────────────────────────────────────────────────▶ session
 *                      └─ nobody has it ──▶ inviter ──▶ register ──▶ session
 *   outside account ──▶ bind ────────────────────────────────────────────────────────▶ session
 *                         └─ nobody has it ──▶ phone page ──▶ verify ──▶ inviter ──▶ register ──▶ session
 *
 * A step settles when all that follows from it on this page is done, and tells whether the user is in. It tells nothing
 * when no reply came, or when another window goes on: what was typed is still good.
 */
type Entered = Promise<boolean | undefined>

/** The server has more than one way of checking a number. */
const verifyName = 'fastLogin'

export const openPhonePage = (pageParam: Partial<LoginRecord> = {}) =>
  openPage('login/login-phone', pageParam, { swipeBack: false })

/** The step of all pages on which a number and a code are typed. */
export const pelDologinCommonVux = (record: LoginRecord): Entered =>
  isOutside(record) ? pelDothirdPartyVerifVux(record) : fastLogin(record)

/** A code can be sent once. Who turns back before their account is open goes on with the answer that it brought. */
let proof: { of: string; reply: ServerReply<Proven> } | undefined

async function fastLogin(record: PhoneRecord): Entered {
  const { type, mobile, code, inviteCode } = record
  const of = `${mobile} ${code}`
  const reply =
    proof?.of === of
      ? proof.reply
      : await callServer<Proven>('user/fastLogin', { type, mobile, code, inviteCode, verifyName })
  if (reply?.code === isNew) proof = { of, reply }
  return reply && enter(record, reply)
}

/** What the server tells of a number whose owner has proved it. */
export interface Proven {
  mobile: string
  verifyToken?: string
}

const isNew = 3

/** Logs in whoever has the proven number, and opens an account when nobody has. */
export async function enter(record: PhoneRecord, { code, msg, data }: ServerReply<Proven>): Entered {
  if (msg) H.toast(msg)
  if (code === isNew) {
    const username = record.username || record.mobile
    return pelDoregisterCommonVux({ ...record, username, verifyToken: data.verifyToken })
  }
  return code === 1 && pelDostorageUserInfoVux(data)
}

export async function pelDothirdPartyVerifVux(record: OutsideRecord): Entered {
  const reply = await callServer('user/thirdPartyVerif', record)
  if (!reply) return undefined
  if (reply.code !== 0) return pelDoregisterCommonVux(record)
  H.toast(reply.msg)
  return false
}

/** Asks a new user who invited them, where the operator wants to know. */
export async function pelDoregisterCommonVux(record: LoginRecord): Entered {
  const isKnown = isOutside(record) && isOn(record.isuser)
  const asksInviter = ['1', '2'].includes(String(setting().register?.inviteCode))
  if (isKnown || !asksInviter) return pelDoregisterCommon2Vux(record)
  openPage('login/invitation', record, { name: 'user-invitation' })
  return undefined
}

export const pelDoregisterCommon2Vux = (record: LoginRecord): Entered =>
  isOutside(record) ? pelDouploadWxUserInfoVux(record) : register(record)

async function register(record: PhoneRecord): Entered {
  const reply = await callServer('user/register', { ...record, verifyName })
  if (!reply) return undefined
  const isDone = isSession(reply.data)
  H.toast(isDone ? '登录成功' : reply.msg || '注册失败')
  if (isDone) storage.set('loginType', '')
  return pelDostorageUserInfoVux(reply.data)
}

const numberOf = ({ type }: OutsideRecord) => outsideTypes.indexOf(type)

export async function pelDouploadWxUserInfoVux(record: OutsideRecord): Entered {
  const reply = await callServer('user_bind/bindRequest', { ...record, type: numberOf(record) })
  if (!reply) return undefined
  H.toast(reply.msg)
  if (!isSession(reply.data)) return false
  storage.set('loginType', numberOf(record))
  return pelDostorageUserInfoVux(reply.data)
}

/** What `user_bind/bind` says in place of a session. */
const isTaken = 4
const hasNobody = 1

const partners = { wechat: '微信', qq: 'QQ', taobao: '淘宝' }

const tellTaken = ({ type }: OutsideRecord) =>
  pelDorouteVux({
    title: '公共提示弹窗',
    url: 'layer/hint',
    name: 'hint',
    openType: 'frame',
    pageParam: { title: '绑定失败', rule: `该${partners[type]}已经绑定!` },
  })

/** Binds an outside account to whoever is logged in, or logs in whoever has it. */
export async function pelDouploadUserVux(record: OutsideRecord): Entered {
  const { unionid, accessToken } = record
  const fields = { type: numberOf(record), unionid, accessToken }
  const reply = await callServer('user_bind/bind', fields)
  if (!reply) return undefined
  const { code, msg, data } = reply
  const isTask = msg === '绑定成功' && record.type === 'wechat'
  if (isTask) void pelDoaddTaskScoreVux('wechat')
  if (Number(data) === isTaken) {
    tellTaken(record)
    return false
  }
  // The points that the task brings show in the middle.
  H.toast(msg, isTask ? 'bottom' : 'middle')
  // The remembered number saves typing; that it is the user's own, the code shows.
  if (Number(data) === hasNobody) openPhonePage({ ...record, mobile: stored('shanYanPhoneNumber') })
  if (code !== 1) return false
  H.sendEvent('userSiteImpowerSuccess')
  if (pelDoisNullVux(data)) return false
  return pelDostorageUserInfoVux(data)
}
