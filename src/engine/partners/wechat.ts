import { inOtherApp } from '../device/apps/in-other-app'
import { knownApps } from '../device/apps/known'
import OpenedApp from '../device/apps/OpenedApp.vue'
import type { PhoneContext } from '../phone/world'
import type { Accounts } from './accounts'
import type { Share } from './sharing'
import type { Wechat } from './types'

const refused = -4
const failed = -1
const scenes = { session: '发送给朋友', timeline: '发表到朋友圈' }

export function createWechat(context: PhoneContext, accounts: Accounts, share: Share): Wechat {
  const { chrome, settings } = context
  const installed = () => settings.apps.wechat

  return {
    installed,

    async auth() {
      const code = installed() && (await accounts.authorise('wechat'))
      return code ? { status: true, code } : { status: false, code: refused }
    },
    async token(code) {
      try {
        return { status: true, ...(await accounts.token('wechat', code)) }
      } catch {
        return { status: false, code: failed }
      }
    },
    async userInfo(accessToken) {
      try {
        const { nickname, avatar, sex, unionid, openId } = await accounts.user('wechat', accessToken)
        return { status: true, nickname, headimgurl: avatar, sex, unionid, openid: openId }
      } catch {
        return { status: false, code: failed }
      }
    },

    share: (scene, thing) => share('wechat', scenes[scene], thing),

    async openMiniProgram({ userName, path }) {
      if (!installed()) return { ok: false, code: 0, msg: '未安装微信' }
      const app = { ...knownApps.wechat, name: '微信小程序' }
      void inOtherApp(context, () => chrome.present(OpenedApp, { app, url: `${userName} ${path}` }, undefined))
      return { ok: true }
    },
  }
}
