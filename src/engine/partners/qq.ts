import type { PhoneContext } from '../phone/world'
import type { Accounts, AccountUser } from './accounts'
import type { Share } from './sharing'
import type { Qq } from './types'

const genders = ['', '男', '女']
const targets = { QFriend: '发送给QQ好友', QZone: '发表到QQ空间' }

export function createQq({ settings }: PhoneContext, accounts: Accounts, share: Share): Qq {
  let user: AccountUser | undefined

  return {
    installed: () => settings.apps.qq,
    async login() {
      const granted = await accounts.login('qq')
      user = granted
      return granted ? { status: true, openId: granted.openId, accessToken: granted.accessToken } : { status: false }
    },
    async userInfo() {
      if (!user) return { status: false }
      return { status: true, nickname: user.nickname, figureurl_qq_2: user.avatar, gender: genders[user.sex] ?? '' }
    },
    share: (scene, thing) => share('qq', targets[scene], thing),
  }
}
