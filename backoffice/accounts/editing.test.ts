import { expect, it } from 'vitest'
import { Office } from '../office.ts'
import { goOnAir } from '../live/lives.ts'
import { accountOf, lend } from '../robot/accounts.ts'
import { phoneAt, picture } from '../testing.ts'
import { askForScan, scannedLogin } from './scan-login.ts'

const member = '13800000004'
const other = '13912345678'

const start = (mobile = member) => {
  const phone = phoneAt(new Office(), mobile)
  const codeFor = async (number: string) => {
    await phone.get('mobile_verify_code/index', { mobile: number })
    return phone.office.sms.find((text) => text.mobile === number)!.code
  }
  return { ...phone, codeFor }
}

it('changes the phone number of whoever proves the old one and the new one', async () => {
  const { post, get, user, codeFor } = start()
  const change = async () => post('user/verification', { id: 1, mobile: other, code: await codeFor(other) })
  expect(await change()).toMatchObject({ code: 0, msg: '请先验证原手机号' })
  expect(await get('mobile_verify_code/checkCode', { mobile: member, code: await codeFor(member) })).toMatchObject({
    code: 1,
  })
  expect(await post('user/verification', { id: 1, mobile: '13800000001', code: '1' })).toMatchObject({ code: 0 })
  expect(await change()).toMatchObject({ code: 1, data: 0 })
  expect(user.mobile).toBe(other)
})

it('guards passwords by a code, and takes only pictures that were uploaded here', async () => {
  const { post, codeFor } = start()
  const password = { type: 'password', value: 'newpass1' }
  expect(await post('user/modifyUserInfo', password)).toMatchObject({ code: 0 })
  expect(await post('user/modifyUserInfo', { ...password, code: await codeFor(member) })).toMatchObject({ code: 1 })
  expect(await post('user/modifyUserInfo', { type: 'avatar', value: 'https://spy.example/a.png' })).toMatchObject({
    code: 0,
  })
  expect(await post('user/modifyUserInfo', { type: 'grade', value: '3' })).toMatchObject({ code: 0 })
  expect(await post('user/login', { username: member, password: 'newpass1' })).toMatchObject({ code: 1 })
})

it('leaves everybody the name by which they log in', async () => {
  const { post, user } = start('13800000002')
  const rename = (value: string) => post('user/modifyUserInfo', { type: 'username', value })
  expect(await rename('许知远')).toMatchObject({ code: 0 })
  expect(await rename(user.username)).toMatchObject({ code: 1 })
})

it('closes an account for good', async () => {
  const { post, user, codeFor } = start()
  expect(await post('user/cancel')).toMatchObject({ code: 1 })
  expect(await post('user/getUserInfo')).toMatchObject({ code: 401 })
  expect(user).toMatchObject({ state: 'cancelled', wchat: '', payPassword: '' })
  const login = { type: 'loginCode', mobile: member, code: await codeFor(member) }
  expect(await post('user/fastLogin', login)).toMatchObject({ code: 2, msg: '该账号已注销，无法再次注册' })
})

it('ends with an account whatever goes on in its name', async () => {
  const { office, user, post } = start('13800000003')
  const aid = user.anchor!.id
  const viewer = phoneAt(office, member)
  const isSeen = async () =>
    [await viewer.get('anchor'), await viewer.get('short_video/getPostVideo', { aid })].map(({ data }) =>
      JSON.stringify(data).includes(`"aid":${aid}`),
    )
  goOnAir(office, { anchor: aid, title: '试播', img: '', tag: 5, goods: ['901011'] })
  lend(office, { uid: user.uid, wxId: 'wx1', nickname: '', avatar: '', state: 'online' })
  const cards = { positive_card_img: picture, back_card_img: picture, hoid_card_img: picture }
  const papers = { type: 0, name: '苏晚晴', mobile: '13800000003', cardid: '330106199203154417', ...cards }
  expect(await post('mall_tenants', papers)).toMatchObject({ code: 1 })
  expect(await isSeen()).toEqual([true, true])

  await post('user/cancel')
  expect(await isSeen()).toEqual([false, false])
  expect(accountOf(office, user)).toBeUndefined()
  expect(JSON.stringify(office.data)).not.toContain(papers.cardid)
})

it('keeps a changed invitation code for whoever had it', async () => {
  const { office, user, get } = start('13800000003')
  const former = user.inviteCode
  expect(await get('user/editCode', { code: 'ABC234' })).toMatchObject({ code: 1 })
  const stranger = phoneAt(office, '13800000002')
  expect(await stranger.get('user/editCode', { code: former })).toMatchObject({ code: 0, msg: '邀请码已被使用' })
  expect((await stranger.get('user_bind/judgeCode', { inviteCode: former })).data.username).toBe(user.username)
})

it('lets an operator, and nobody else, into the web office by a scan', async () => {
  const { office, post } = start()
  const { lgtoken } = askForScan(office, 'http://localhost/')
  expect(await post('login/userscan', { lgtoken }, 'home')).toMatchObject({ code: 0, msg: '您没有后台登录权限' })

  const operator = phoneAt(office, '13800000001')
  expect(await operator.post('login/useraction', { lgtoken, type: 1 }, 'home')).toMatchObject({ code: 0 })
  await operator.post('login/userscan', { lgtoken }, 'home')
  expect(scannedLogin(office, lgtoken)).toBeUndefined()
  expect(await operator.post('login/useraction', { lgtoken, type: 1 }, 'home')).toMatchObject({ code: 1 })
  expect(scannedLogin(office, lgtoken)).toBe(operator.user.uid)
})

it('keeps the offices of operators and merchants apart', async () => {
  const { office } = start()
  const [operator, merchant] = [phoneAt(office, '13800000001'), phoneAt(office, '13800000006')]
  const { lgtoken } = askForScan(office, 'http://localhost/', 'merchant')
  expect(await operator.post('login/userscan', { lgtoken }, 'home')).toMatchObject({ code: 0 })
  expect(await operator.post('login/userscan', { lgtoken }, 'shopadmin')).toMatchObject({ code: 0 })
  await merchant.post('login/userscan', { lgtoken }, 'shopadmin')
  expect(await merchant.post('login/useraction', { lgtoken }, 'shopadmin')).toMatchObject({ code: 1 })
  expect(scannedLogin(office, lgtoken)).toBe(merchant.user.uid)
})
