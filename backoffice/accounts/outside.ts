import { confidential, endpoints, ok, refuse, type Call } from '../endpoints.ts'
import { checkProof, providers, type OutsideAccount, type AccountProvider } from '../partners/outside-accounts.ts'
import { chosenInviter, noLoginBecause, noInviter } from './login.ts'
import { signIn } from './sessions.ts'
import { checkCode, takeCode, wrongCode } from './sms.ts'
import { register, userByMobile, userByOutsideAccount } from './users.ts'

const names: Record<AccountProvider, string> = { wechat: '微信', qq: 'QQ', taobao: '淘宝' }

/** Our number for each sex, by the number of the providers. */
const sexes = [0, 2, 1]

/**
 * The outside account in a call. Its id is no secret, so the call also needs the access token, which the provider gives when
 * the owner agrees.
 */
function proven({ office, fields }: Call): { provider: AccountProvider; account?: OutsideAccount } {
  const provider = providers[Number(fields.type)] ?? (fields.type as AccountProvider)
  const account = checkProof(office, provider, fields.accessToken)
  return { provider, account: account?.unionid === fields.unionid ? account : undefined }
}

const unproven = refuse('授权已失效，请重新授权')

export const outsideAccounts = endpoints({
  'user_bind/bind': confidential((call) => {
    const { office, user, fields } = call
    // The app wanted to bind the account to a user. If the session has expired, this must not become a login.
    if (fields.uid && !user) return refuse('请先登录', 401)
    const { provider, account } = proven(call)
    if (!account) return unproven

    const owner = userByOutsideAccount(office, provider, account.unionid)
    if (!user) {
      if (!owner) return refuse('请先绑定手机号', 0, 1)
      return owner.state === 'active' ? ok(signIn(office, owner), '登录成功') : refuse(noLoginBecause[owner.state])
    }
    if (owner && owner !== user) return refuse(`该${names[provider]}已被其他账号绑定`, 0, 4)
    if (user.bound[provider] && !owner) return refuse(`您已绑定其他${names[provider]}账号`)
    user.bound[provider] = account.unionid
    return ok('', '绑定成功')
  }),

  'user/thirdPartyVerif': confidential((call) => {
    if (!proven(call).account) return unproven
    if (!checkCode(call)) return refuse(wrongCode)
    return ok({ isuser: userByMobile(call.office, call.fields.mobile) ? 1 : 0 })
  }),

  'user_bind/bindRequest': confidential((call) => {
    const { office, fields } = call
    const { provider, account } = proven(call)
    if (!account) return unproven
    if (!checkCode(call)) return refuse(wrongCode)
    const known = userByMobile(office, fields.mobile)
    const owner = userByOutsideAccount(office, provider, account.unionid)
    if (owner && owner !== known) return refuse(`该${names[provider]}已绑定账号`)

    if (known && known.state !== 'active') return refuse(noLoginBecause[known.state])
    if (known?.bound[provider] && !owner) return refuse(`该手机号已绑定其他${names[provider]}账号`)
    const inviter = known ? known.inviter : chosenInviter(office, fields.inviteCode)
    if (inviter === undefined) return noInviter

    takeCode(call)
    const { nickname: username, avatar, sex } = account
    const user = known ?? register(office, { mobile: fields.mobile, inviter, username, avatar, sex: sexes[sex] })
    user.bound[provider] = account.unionid
    return ok(signIn(office, user), known ? '绑定成功' : '注册成功')
  }),
})
