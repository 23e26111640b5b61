import { avatarAddress } from '../core/addresses.ts'
import { ticketsFor } from '../core/tickets.ts'
import type { Office } from '../office.ts'

export type AccountProvider = 'wechat' | 'qq' | 'taobao'

/** In the order of the numbers by which the app names them. */
export const providers: AccountProvider[] = ['wechat', 'qq', 'taobao']

/** An account at a provider, as it stands there. */
export interface OutsideAccount {
  id: string
  openId: string
  /** The id by which this server knows the account. */
  unionid: string
  nickname: string
  avatar: string
  /** 0 untold, 1 male, 2 female. */
  sex: number
}

const person = (id: string, nickname: string, face: string, sex: number, unionid = id): OutsideAccount => ({
  id,
  openId: unionid,
  unionid,
  nickname,
  avatar: avatarAddress(face, (id.length * 53) % 360),
  sex,
})

/** The accounts that the phone offers to log in with: for each provider one that is known here, and new ones. */
export const outsideAccounts: Record<AccountProvider, OutsideAccount[]> = {
  wechat: [
    person('wx-linyizhou', '林一舟', 'deer', 1, 'wx-union-linyizhou'),
    person('wx-suwanqing', '晚晴', 'fox', 2, 'wx-union-suwanqing'),
    person('wx-xiaoyu', '小雨点', 'umbrella', 2),
    person('wx-afei', '阿飞', 'penguin', 1),
  ],
  qq: [person('qq-mao', '猫的报恩', 'cat-face', 0), person('qq-nan', '南风知我意', 'wind-face', 2)],
  taobao: [
    person('tb-linyizhou', 'tb林一舟', 'deer', 1),
    person('tb-guang', '爱逛街的兔子', 'rabbit-face', 2),
    person('tb-dou', '豆豆妈妈', 'baby-chick', 2),
  ],
}

interface Consent {
  provider: AccountProvider
  account: string
}

const codes = ticketsFor<Consent>('outside-code', 5)
const accessTokens = ticketsFor<Consent>('outside-access', 120)

const accountOf = (consent?: Consent) =>
  consent && outsideAccounts[consent.provider].find((account) => account.id === consent.account)

/** The owner agrees that the app learns who they are. */
export const authorise = (office: Office, consent: Consent) =>
  providers.includes(consent.provider) && accountOf(consent) ? codes.issue(office, consent) : undefined

export function exchangeCode(office: Office, provider: AccountProvider, code: string) {
  const consent = codes.take(office, code)
  const account = accountOf(consent)
  if (!consent || consent.provider !== provider || !account) return
  return { accessToken: accessTokens.issue(office, consent), openId: account.openId }
}

/** The account whose owner agreed, as its provider tells by the access token; nothing when the token is no good. */
export function checkProof(office: Office, provider: AccountProvider, accessToken = ''): OutsideAccount | undefined {
  const consent = accessTokens.read(office, accessToken)
  return consent?.provider === provider ? accountOf(consent) : undefined
}
