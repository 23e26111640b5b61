import type { PhoneContext } from '../../phone/world'
import type { Accounts } from '../accounts'
import type { PartnerServer } from '../server'
import type { Taobao, TaobaoUser } from '../types'
import ItemPage from './ItemPage.vue'

export function createTaobao({ chrome, online }: PhoneContext, accounts: Accounts, server: PartnerServer): Taobao {
  let user: TaobaoUser | undefined

  return {
    init: async () => online(),
    async showLogin() {
      const granted = await accounts.login('taobao')
      if (!granted) return undefined
      const { nickname, avatar, openId, accessToken } = granted
      return (user = { userNick: nickname, avatarUrl: avatar, openId, accessToken })
    },
    getUserInfo: async () => user,
    async logout() {
      user = undefined
      return true
    },
    async showTaokeItemByUrl({ url }) {
      const ordered = await chrome.present(ItemPage, { url }, '')
      if (!ordered) return { code: 0 }
      try {
        return { code: 999, ...(await server.post<{ ordercode: string }>('taobao-order', { url: ordered })) }
      } catch (failure) {
        chrome.toast({ msg: (failure as Error).message })
        return { code: 0 }
      }
    },
  }
}
