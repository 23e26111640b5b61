import { away } from '../../device/apps/away'
import { knownApps } from '../../device/apps/known'
import type { Ground } from '../../phone/world'
import type { PartnerServer } from '../server'
import ConsentSheet from './ConsentSheet.vue'

export type Provider = 'wechat' | 'qq' | 'taobao'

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

/** The accounts that people have with a partner, and their leave to use them. */
export function createAccounts(ground: Ground, server: PartnerServer) {
  const { chrome, settings } = ground

  /** The account with which the user agrees to log in; none when they refuse. */
  async function choose(provider: Provider): Promise<string> {
    const { accounts } = await server.get<{ accounts: Account[] }>('accounts', { provider })
    const last = accounts.find(({ id }) => id === settings.accounts[provider]) ?? accounts[0]
    if (settings.login !== 'ask') return settings.login === 'agreed' ? (last?.id ?? '') : ''
    return chrome.present(ConsentSheet, { app: knownApps[provider], accounts, last: last?.id }, '')
  }

  const token = (provider: Provider, code: string) => server.post<Token>('token', { provider, code })
  const user = (provider: Provider, accessToken: string) => server.post<AccountUser>('user', { provider, accessToken })

  /** Asks for the user's leave; the code is good for one exchange. */
  const authorise = (provider: Provider) =>
    away(ground, async () => {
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
    /** Leave, token and user in one go; nothing when any of it was refused. */
    async login(provider: Provider): Promise<(AccountUser & Token) | undefined> {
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
