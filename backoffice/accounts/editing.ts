import { hashOf } from '../core/secrets.ts'
import { md5 } from '../core/signature.ts'
import { isUpload, letGo } from '../core/uploads.ts'
import { confidential, endpoints, forUser, ok, refuse, type UserCall } from '../endpoints.ts'
import { endAllOf } from './closing.ts'
import { newUser } from './new-user.ts'
import { signOut } from './sessions.ts'
import { payouts } from './settings.ts'
import { hasProved, isMobile, takeCode, wrongCode } from './sms.ts'
import { userByMobile, userByName, type User } from './users.ts'

export const nicknames = /^[\w\u4e00-\u9fa5]{1,20}$/
/** Names are unique, because users log in with them. */
export const nameTaken = '该用户名已被使用'
export const passwords = /^(?=.*\d)[a-z\d]{6,32}$/i

type Change = Partial<User> | Promise<Partial<User>>

/** The fields that users change one by one: which values are allowed, and what they change in the record. */
const fields: Record<string, { fits: (value: string) => boolean; change: (value: string) => Change }> = {
  username: { fits: (value) => nicknames.test(value), change: (username) => ({ username }) },
  wchat: { fits: (value) => /^[^<>]{1,30}$/.test(value), change: (wchat) => ({ wchat }) },
  avatar: { fits: isUpload, change: (avatar) => ({ avatar }) },
  sex: { fits: (value) => /^[012]$/.test(value), change: (value) => ({ sex: Number(value) }) },
  birthday: { fits: (value) => /^-?\d{1,10}$/.test(value), change: (value) => ({ birthday: Number(value) }) },
  password: { fits: (value) => passwords.test(value), change: async (value) => ({ password: await hashOf(value) }) },
}

/** Whether the call has the SMS code sent to the user's number. Needed to change passwords and payout accounts. */
const ownsNumber = (call: UserCall) => takeCode(call, call.user.mobile)

/** A change that the user confirms by an SMS code. */
const confirmed = (problem: (call: UserCall) => string | false, change: (call: UserCall) => Change, data?: string) =>
  confidential(
    forUser(async (call) => {
      const wrong = problem(call)
      if (wrong) return refuse(wrong)
      if (!ownsNumber(call)) return refuse(wrongCode)
      Object.assign(call.user, await change(call))
      return ok(data ?? '', '保存成功')
    }),
  )

/** The codes of the switches that are on. The app sends "0" for the others. */
const switchedOn = (...codes: (string | undefined)[]) => codes.filter((code) => /^[1-9]$/.test(code ?? '')).join(',')

export const editing = endpoints({
  'user/modifyUserInfo': confidential(
    forUser(async (call) => {
      const { type = '', value = '' } = call.fields
      const field = Object.hasOwn(fields, type) ? fields[type] : undefined
      if (!field?.fits(value)) return refuse('输入内容不符合要求')
      if (type === 'password' && !ownsNumber(call)) return refuse(wrongCode)
      const change = await field.change(value)
      if (type === 'username' && (userByName(call.office, value) ?? call.user) !== call.user) return refuse(nameTaken)
      Object.assign(call.user, change)
      return ok('', '修改成功')
    }),
  ),

  /** Binds a first phone number (`id` 0), or another after the old one was proved. */
  'user/verification': confidential(
    forUser((call) => {
      const { office, user, fields } = call
      const { mobile } = fields
      if (!isMobile(mobile)) return refuse('请输入正确的手机号码')
      if (user.mobile && !hasProved(office, user.mobile)) return refuse('请先验证原手机号')
      if (userByMobile(office, mobile)) return refuse('该手机号已被使用')
      if (!takeCode(call)) return refuse(wrongCode)
      user.mobile = mobile
      return ok(0, '绑定成功')
    }),
  ),

  'user/payPassword': confirmed(
    ({ fields: { payPassword = '' } }) => !/^\d{6}$/.test(payPassword) && '支付密码为6位数字',
    async ({ fields: { payPassword } }) => ({ payPassword: await hashOf(md5(payPassword)) }),
    '1',
  ),

  'user/WeChat': confirmed(
    ({ fields: { WeChat = '' } }) => !fields.wchat.fits(WeChat) && '请输入正确的微信账号',
    ({ fields: { WeChat: wchat } }) => ({ wchat }),
  ),

  'user/alipay': confirmed(
    ({ office, fields: { alipay, name, check = '' } }) => {
      if (!alipay || !name) return '请填写支付宝账号和真实姓名'
      return payouts(office).needIdCard && !/^\d{17}[\dX]$/i.test(check) && '请输入正确的身份证号'
    },
    ({ fields: { alipay, name: realName, check: idCard = '' } }) => ({ alipay, realName, idCard }),
  ),

  'user/privacyAjpush': forUser(({ user, fields }) => {
    const { type, tk, mall, o2o, dayBurst, site, commission, news, shop } = fields
    if (type === 'privacy') user.privacy = switchedOn(tk, mall, o2o)
    else user.push = switchedOn(dayBurst, site, commission, news, shop)
    return ok('', '设置成功')
  }),

  /**
   * Removes all personal data. Only the phone number stays, so that it can't register again, and the invitation codes, so
   * that no other user gets them.
   */
  'user/cancel': forUser(({ office, user }) => {
    endAllOf(office, user)
    letGo(office, user.avatar)
    const { uid, mobile, joined, inviter, inviteCode, formerCodes } = user
    const rest = { mobile, joined, inviter, inviteCode, formerCodes }
    Object.assign(user, { ...newUser(office, uid), ...rest, state: 'cancelled' } satisfies User)
    delete user.anchor
    signOut(office, user)
    return ok('', '账号已注销')
  }),
})
