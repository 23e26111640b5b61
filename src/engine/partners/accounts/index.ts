import { inOtherApp } from '../../device/apps/in-other-app'
import { knownApps } from '../../device/apps/known'
import type { PhoneContext } from '../../phone/world'
import type { PartnerServer } from '../server'
import ConsentSheet from './ConsentSheet.vue'

export type AccountProvider = 'wechat' | 'qq' | 'taobao'

export interface Account {
  id: string
  nickname: string
  avatar: string
}

export interface AccountUser {
  openId: string
  unionid: string
  nickname: string
  avatar: string
  sex: number
}

interface Token {
  accessToken: string
  openId: string
}

/** Logins with the user's accounts at WeChat, QQ and Taobao. */
export function createAccounts(context: PhoneContext, server: PartnerServer) {
  const { chrome, settings } = context

  /** The id of the account that the user chooses; empty if they refuse. */
  async function choose(provider: AccountProvider): Promise<string> {
    const { accounts } = await server.get<{ accounts: Account[] }>('accounts', { provider })
    const last = accounts.find(({ id }) => id === settings.accounts[provider]) ?? accounts[0]
    if (settings.login !== 'ask') return settings.login === 'agreed' ? (last?.id ?? '') : ''
    return chrome.present(ConsentSheet, { app: knownApps[provider], accounts, last: last?.id }, '')
  }

  const token = (provider: AccountProvider, code: string) => server.post<Token>('token', { provider, code })
  const user = (provider: AccountProvider, accessToken: string) =>
    server.post<AccountUser>('user', { provider, accessToken })

  /**
   * Asks the user, and returns a code that can be exchanged for a token once. `undefined` if the user refuses or the
   * call fails.
   */
  const authorise = (provider: AccountProvider) =>
    inOtherApp(context, async () => {
      try {
        const account = await choose(provider)
        if (!account) return undefined
        settings.accounts[provider] = account
        return (await server.post<{ code: string }>('authorise', { provider, account })).code
      } catch (failure) {
        chrome.toast({ msg: (failure as Error).message })
        return undefined
      }
    })

  return {
    authorise,
    token,
    user,
    /** Authorisation, token and user data in one call; `undefined` if one of them fails. */
    async login(provider: AccountProvider): Promise<(AccountUser & Token) | undefined> {
      const code = await authorise(provider)
      if (!code) return undefined
      try {
        const granted = await token(provider, code)
        return { ...(await user(provider, granted.accessToken)), ...granted }
      } catch {
        return undefined
      }
    },
  }
}

export type Accounts = ReturnType<typeof createAccounts>
