import { isRecent } from '../core/calendar.ts'
import { hashOf } from '../core/secrets.ts'
import { ticketsFor } from '../core/tickets.ts'
import { confidential, endpoints, ok, refuse } from '../endpoints.ts'
import type { Office } from '../office.ts'
import { mobileOfCarrierToken } from '../partners/carrier.ts'
import { nameTaken, nicknames, passwords } from './editing.ts'
import { refusalOf } from './passwords.ts'
import { signIn } from './sessions.ts'
import { registration } from './settings.ts'
import { isMobile, repeatableFor, takeCode, wrongCode } from './sms.ts'
import { inviterBy, register, userByMobile, userByName, type User } from './users.ts'

/** Proofs that a user owns a phone number, and may register with it. */
const provenNumbers = ticketsFor<{ mobile: string }>('number', 30)

const noProof = '请重新获取验证码'

/** Why the owner of an account can't log in, by the state of the account. */
export const noLoginBecause = {
  active: '',
  disabled: '该账号已被禁用，请联系客服',
  cancelled: '该账号已注销，无法再次注册',
}

/** Logs in the user with this proven number. If there is none, replies with a proof to register. */
function enter(office: Office, mobile: string) {
  const user = userByMobile(office, mobile)
  if (!user) return refuse('', 3, { mobile, verifyToken: provenNumbers.issue(office, { mobile }) })
  if (user.state !== 'active') return refuse(noLoginBecause[user.state], 2)
  return ok({ ...signIn(office, user), mobile }, '登录成功')
}

/** Values of the setting `register.inviteCode`. With any other value, the app asks for no invitation code. */
const inviteCode = { required: '1', optional: '2' }

/**
 * The uid of a new user's inviter, or 0. `undefined` if the text is wrong: the user can't add an inviter later, so a mistyped
 * code is refused.
 */
export function chosenInviter(office: Office, text = ''): number | undefined {
  const name = text.trim()
  const inviter = inviterBy(office, name)
  const asked = String(registration(office).inviteCode)
  if (!inviter && (asked === inviteCode.required || (asked === inviteCode.optional && name))) return
  return inviter?.uid ?? 0
}

export const noInviter = refuse('邀请人不存在，请核对邀请码或手机号码')

/**
 * The name and the password that a new user has chosen; `undefined` if they aren't allowed. Without a name, the app sends the
 * phone number as `username`, which must not become public.
 */
async function chosenAccess({
  mobile,
  username = '',
  password,
}: Record<string, string>): Promise<Partial<User> | undefined> {
  if (!password) return {}
  if (!passwords.test(password)) return
  const hash = await hashOf(password)
  if (!username || username === mobile) return { password: hash }
  return nicknames.test(username) ? { username, password: hash } : undefined
}

const wrongAccess = '账号或密码错误'

export const login = endpoints({
  'user/fastLogin': confidential((call) => {
    const { type, mobile } = call.fields
    if (type !== 'loginCode' || !isMobile(mobile) || !takeCode(call)) return refuse(wrongCode)
    return enter(call.office, mobile)
  }),

  'shanyan/index': confidential(({ office, fields }) => {
    const mobile = mobileOfCarrierToken(office, fields.token)
    return mobile ? enter(office, mobile) : refuse('一键登录已失效，请重试')
  }),

  'user/register': confidential(async ({ office, fields }) => {
    // Hashes the password first, as that takes time: no other call may come between the checks below and the new account.
    const access = await chosenAccess(fields)
    const mobile = provenNumbers.read(office, fields.verifyToken)?.mobile
    if (!mobile || mobile !== fields.mobile) return refuse(noProof)
    const user = userByMobile(office, mobile)
    // The user exists already if the reply to the first call was lost.
    if (user) return isRecent(office, user.joined * 1000, repeatableFor) ? enter(office, mobile) : refuse(noProof)
    const inviter = chosenInviter(office, fields.inviteCode)
    if (inviter === undefined) return noInviter
    if (!access) return refuse('用户名或密码不符合要求，密码为6-32位数字或数字字母组合')
    if (access.username && userByName(office, access.username)) return refuse(nameTaken)

    return ok(signIn(office, register(office, { mobile, inviter, ...access })), '注册成功')
  }),

  'user/login': confidential(async ({ office, fields: { username = '', password = '' } }) => {
    const name = username.trim()
    const user = userByMobile(office, name) ?? userByName(office, name)
    if (!user?.password) return refuse(wrongAccess)
    const refusal = await refusalOf(office, user, 'password', password, wrongAccess)
    if (refusal) return refusal
    return user.state === 'active' ? ok(signIn(office, user), '登录成功') : refuse(noLoginBecause[user.state])
  }),
})
