import { CiteBaichuan, wait } from '@/core'
import { engine, H } from '@/engine/page'
import { pelDouploadUserVux } from './flow'
import type { OutsideRecord, OutsideType } from './record'

type Person = Pick<OutsideRecord, 'username' | 'avatar' | 'sex' | 'unionid' | 'accessToken'>

const enterAs = (type: OutsideType, person: Person) =>
  pelDouploadUserVux({ ...person, type, binType: type, status: 1, mobile: '', code: '', inviteCode: '', passWord: '' })

/**
 * Logs in with a WeChat account, or binds it to the current user. If the user refuses at WeChat, there is no message.
 */
export async function pelDowxLoginVux() {
  const { wechat } = engine.partners
  if (!wechat.installed()) return H.toast('未安装微信客户端')
  const consent = await wechat.auth()
  if (!consent.status) return
  const granted = await wechat.token(consent.code)
  if (!granted.status) return H.toast(String(granted.code))
  const { accessToken, openId } = granted
  const user = await wechat.userInfo(accessToken, openId)
  if (!user.status) return H.toast(String(user.code))
  const { nickname: username, headimgurl: avatar, sex, unionid } = user
  await enterAs('wechat', { username, avatar, sex, unionid, accessToken })
}

/** Logs in with a QQ account, or binds it to the current user. */
export async function pelDoqqLoginVux() {
  const { qq } = engine.partners
  const granted = await qq.login()
  if (!granted.status) return
  const user = await qq.userInfo()
  if (!user.status) return H.toast('获取用户信息失败，请重试')
  const { nickname: username, figureurl_qq_2: avatar, gender: sex } = user
  await enterAs('qq', { username, avatar, sex, unionid: granted.openId, accessToken: granted.accessToken })
}

/** Logs in with a Taobao account, or binds it to the current user. */
export async function pelDotaobaoLoginVux() {
  if (!(await CiteBaichuan.showLogin())) return
  // The SDK needs a moment after the login to load the user.
  await wait(500)
  const user = await CiteBaichuan.getUserInfo()
  if (!user) return
  const { userNick: username, avatarUrl: avatar, openId: unionid, accessToken } = user
  await enterAs('taobao', { username, avatar, sex: 0, unionid, accessToken })
}
