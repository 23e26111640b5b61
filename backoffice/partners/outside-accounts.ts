import { avatarAddress } from '../core/addresses.ts'
import { day, minute } from '../core/calendar.ts'
import { ticketsFor } from '../core/tickets.ts'
import type { Office } from '../office.ts'

export type AccountProvider = 'wechat' | 'qq' | 'taobao'

/** The app names a provider by its position in this list. */
export const providers: AccountProvider[] = ['wechat', 'qq', 'taobao']

/** An account at a provider. */
export interface OutsideAccount {
  id: string
  openId: string
  /** The id in the `bound` field of our users. */
  unionid: string
  nickname: string
  avatar: string
  /** 0 unknown, 1 male, 2 female. */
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

/** The accounts that the phone offers for a login. Some belong to users of the app, the others are new. */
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
/** They are valid for long, because the app keeps a login at Taobao until the app ends. */
const accessTokens = ticketsFor<Consent>('outside-access', (30 * day) / minute)

const accountOf = (consent?: Consent) =>
  consent && outsideAccounts[consent.provider].find((account) => account.id === consent.account)

/** The owner of an account lets the app log in with it. Returns a code for `exchangeCode`. */
export const authorise = (office: Office, consent: Consent) =>
  providers.includes(consent.provider) && accountOf(consent) ? codes.issue(office, consent) : undefined

export function exchangeCode(office: Office, provider: AccountProvider, code: string) {
  const consent = codes.take(office, code)
  const account = accountOf(consent)
  if (!consent || consent.provider !== provider || !account) return
  return { accessToken: accessTokens.issue(office, consent), openId: account.openId }
}

/** The account that an access token belongs to; `undefined` if the token is wrong or has expired. */
export function checkProof(office: Office, provider: AccountProvider, accessToken = ''): OutsideAccount | undefined {
  const consent = accessTokens.read(office, accessToken)
  return consent?.provider === provider ? accountOf(consent) : undefined
}
