import { describe, expect, it } from 'vitest'
import { build, md5 } from '../core/signature.ts'
import { Office } from '../office.ts'
import { phoneAt } from '../testing.ts'
import { password } from './people.ts'
import { registration } from './settings.ts'
import { askForCaptcha } from './sms.ts'
import { userByMobile, userByUid } from './users.ts'

const member = '13800000004'
const stranger = '13912345678'

async function codeFor(phone: ReturnType<typeof phoneAt>, mobile: string) {
  await phone.get('mobile_verify_code/index', { mobile, type: 'verify' })
  return phone.office.sms[0].code
}

const wrong = (code: string) => String((Number(code) + 1) % 1_000_000).padStart(6, '0')

describe('an SMS code', () => {
  it('logs a member in once', async () => {
    const phone = phoneAt()
    const fields = { type: 'loginCode', mobile: member, code: await codeFor(phone, member) }
    expect(await phone.get('user/fastLogin', fields)).toMatchObject({ code: 0, msg: '请求方式错误' })
    const { data } = await phone.post('user/fastLogin', fields)
    expect(await phone.post('user/getUserInfo', data)).toMatchObject({ code: 1, data: { mobile: member } })

    // The same login may be repeated for some minutes, but no other one.
    expect(await phone.post('user/fastLogin', fields)).toMatchObject({ code: 1 })
    expect(await phone.post('user/fastLogin', { ...fields, inviteCode: 'KEKE88' })).toMatchObject({ code: 0 })
    phone.office.advance(3 * 60_000)
    expect(await phone.post('user/fastLogin', fields)).toMatchObject({ code: 0 })

    phone.office.advance(32 * 24 * 60 * 60_000)
    expect(await phone.post('user/getUserInfo', data)).toMatchObject({ code: 401 })
  })

  it('cannot be guessed, nor used when it is old', async () => {
    const phone = phoneAt()
    const code = await codeFor(phone, member)
    for (let i = 0; i < 5; i++)
      await phone.post('user/fastLogin', { type: 'loginCode', mobile: member, code: wrong(code) })
    expect(await phone.post('user/fastLogin', { type: 'loginCode', mobile: member, code })).toMatchObject({ code: 0 })
    expect(await phone.get('mobile_verify_code/index', { mobile: member })).toMatchObject({ code: 0 })

    const third = { type: 'loginCode', mobile: '13800000003', code: await codeFor(phone, '13800000003') }
    expect(await phone.post('user/fastLogin', third)).toMatchObject({ code: 1 })
    for (let i = 0; i < 5; i++) await phone.post('user/fastLogin', { ...third, code: wrong(third.code) })
    expect(await phone.post('user/fastLogin', third)).toMatchObject({ code: 0 })

    const other = { type: 'loginCode', mobile: stranger, code: await codeFor(phone, stranger) }
    phone.office.advance(11 * 60_000)
    expect(await phone.post('user/fastLogin', other)).toMatchObject({ code: 0 })
  })

  it('comes once a minute at most, unless it has been used', async () => {
    const phone = phoneAt()
    const ask = () => phone.get('mobile_verify_code/index', { mobile: stranger })
    expect(await ask()).toMatchObject({ code: 1 })
    expect(await ask()).toMatchObject({ code: 0, msg: '验证码已发送，请一分钟后再试' })
    await phone.post('user/fastLogin', { type: 'loginCode', mobile: stranger, code: phone.office.sms[0].code })
    expect(await ask()).toMatchObject({ code: 1 })
    phone.office.advance(60_000)
    expect(await ask()).toMatchObject({ code: 1 })
  })

  it('is looked for among the sent ones only', async () => {
    const { get } = phoneAt()
    expect(await get('mobile_verify_code/checkCode', { mobile: '__proto__', code: '1' })).toMatchObject({ code: 0 })
  })

  it('needs the digest that a solved puzzle gives, once puzzles are asked for', async () => {
    const phone = phoneAt()
    askForCaptcha(phone.office, true)
    expect(await phone.get('mobile_verify_code/getCodeSite')).toMatchObject({ data: 1 })
    expect(await phone.get('mobile_verify_code/index', { mobile: member })).toMatchObject({ code: 0 })
    const sign = md5(member + build.serverAuthCode + build.smsSignSuffix)
    expect(await phone.get('mobile_verify_code/index', { mobile: member, sign })).toMatchObject({ code: 1, isuser: 1 })
  })
})

it('opens an account for a proven number only, with the inviter whom the code names', async () => {
  const phone = phoneAt()
  registration(phone.office).inviteCode = '1'
  const code = await codeFor(phone, stranger)
  const { data } = await phone.post('user/fastLogin', { type: 'loginCode', mobile: stranger, code })
  const fields = { mobile: stranger, verifyToken: data.verifyToken }
  expect(await phone.post('user/register', { ...fields, mobile: '13912345679', inviteCode: 'KEKE88' })).toMatchObject({
    code: 0,
  })
  expect(await phone.post('user/register', fields)).toMatchObject({ code: 0 })
  // A mistyped inviter is refused, also if users may leave it out.
  registration(phone.office).inviteCode = '2'
  expect(await phone.post('user/register', { ...fields, inviteCode: '13800000009' })).toMatchObject({ code: 0 })
  expect(await phone.post('user/register', { ...fields, inviteCode: 'keke88' })).toMatchObject({ code: 1 })
  const { inviter } = userByMobile(phone.office, stranger)!
  expect(userByUid(phone.office, inviter)?.inviteCode).toBe('KEKE88')

  // If the reply was lost, the account exists already. The proof is valid only for some minutes then.
  expect(await phone.post('user/register', fields)).toMatchObject({ code: 1 })
  phone.office.advance(3 * 60_000)
  expect(await phone.post('user/register', fields)).toMatchObject({ code: 0 })
})

it('gives an account the name and the password with which it was registered', async () => {
  const phone = phoneAt()
  const code = await codeFor(phone, stranger)
  const { data } = await phone.post('user/fastLogin', { type: 'loginCode', mobile: stranger, code })
  const fields = { mobile: stranger, verifyToken: data.verifyToken, username: '山有木兮' }
  expect(await phone.post('user/register', { ...fields, password: 'short' })).toMatchObject({ code: 0 })
  expect(await phone.post('user/register', { ...fields, password: 'abc12345' })).toMatchObject({ code: 1 })
  expect(await phone.post('user/login', { username: '山有木兮', password: 'abc12345' })).toMatchObject({ code: 1 })
})

it('locks an account after five wrong passwords', async () => {
  const phone = phoneAt()
  const login = (guess: string) => phone.post('user/login', { username: member, password: guess })
  expect(await login(password)).toMatchObject({ code: 1 })
  for (let i = 0; i < 5; i++) expect(await login('wrong')).toMatchObject({ code: 0, data: '' })
  expect(await login(password)).toMatchObject({ code: 0 })
  phone.office.advance(16 * 60_000)
  expect(await login(password)).toMatchObject({ code: 1 })
})

describe('an outside account', () => {
  const json = { 'content-type': 'application/json' }

  async function consent(phone: ReturnType<typeof phoneAt>, provider: string, account: string) {
    const ask = async (path: string, body: object) =>
      (await phone.request(`/partners/${path}`, { method: 'POST', headers: json, body: JSON.stringify(body) })).json()
    const { code } = await ask('authorise', { provider, account })
    const { accessToken } = await ask('token', { provider, code })
    expect(await ask('token', { provider, code })).toEqual({ error: '授权已过期' })
    const { unionid } = await ask('user', { provider, accessToken })
    return { unionid, accessToken }
  }

  it('logs in by its owner’s consent, not by its id', async () => {
    const phone = phoneAt()
    const { unionid, accessToken } = await consent(phone, 'wechat', 'wx-linyizhou')
    expect(await phone.post('user_bind/bind', { type: 0, unionid })).toMatchObject({ code: 0, data: '' })
    expect(await phone.post('user_bind/bind', { type: 1, unionid, accessToken })).toMatchObject({ code: 0, data: '' })
    expect(await phone.post('user_bind/bind', { type: 0, unionid, accessToken })).toMatchObject({
      code: 1,
      data: { uid: 10002 },
    })
  })

  it('is bound to whoever is logged in, unless it is another’s', async () => {
    const phone = phoneAt(new Office(), member)
    const taken = await consent(phone, 'wechat', 'wx-linyizhou')
    expect(await phone.post('user_bind/bind', { type: 0, ...taken })).toMatchObject({ data: 4 })
    const free = await consent(phone, 'wechat', 'wx-afei')
    expect(await phone.post('user_bind/bind', { type: 0, ...free })).toMatchObject({
      code: 1,
      msg: '绑定成功',
      data: '',
    })
    expect(await phone.post('user/getUserInfo')).toMatchObject({ data: { bind_wxid: free.unionid } })

    phoneAt(phone.office, member)
    expect(await phone.post('user_bind/bind', { type: 0, ...free })).toMatchObject({ code: 401 })
  })

  it('registers with a number that the user proves', async () => {
    const phone = phoneAt()
    const account = { ...(await consent(phone, 'qq', 'qq-nan')), mobile: stranger }
    expect(await phone.post('user_bind/bind', { type: 1, ...account })).toMatchObject({ data: 1 })
    const code = await codeFor(phone, stranger)
    const verify = (typed: string) => phone.post('user/thirdPartyVerif', { type: 'qq', ...account, code: typed })
    expect(await verify(wrong(code))).toMatchObject({ code: 0, data: '' })
    expect(await verify(code)).toMatchObject({ code: 1, data: { isuser: 0 } })
    expect(await phone.post('user_bind/bindRequest', { type: 1, ...account, code: wrong(code) })).toMatchObject({
      code: 0,
    })
    expect(await phone.post('user_bind/bindRequest', { type: 1, ...account, code })).toMatchObject({ code: 1 })
    expect(userByMobile(phone.office, stranger)).toMatchObject({
      username: '南风知我意',
      sex: 1,
      bound: { qq: 'qq-nan' },
    })
  })
})
