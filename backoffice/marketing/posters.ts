import { officialUid, userByUid } from '../accounts/users.ts'
import { invitationAddress } from '../core/addresses.ts'
import { endpoints, ok } from '../endpoints.ts'
import { yuan } from '../money.ts'
import { leastOrder, rewards } from './invite-rewards.ts'

const themes = [
  { title: '先领券 再返利', subtitle: '淘宝京东拼多多，一个应用全都省', emoji: 'shopping-bags', hue: 350 },
  { title: '邀好友 领现金', subtitle: '好友省钱，你拿奖励', emoji: 'wrapped-gift', hue: 8 },
  { title: '隐藏优惠 一查就有', subtitle: '复制商品标题，马上找到优惠券', emoji: 'admission-tickets', hue: 28 },
  { title: '每一单都有返利', subtitle: '确认收货后到账，随时可提现', emoji: 'money-bag', hue: 262 },
]

const rules = [
  '1.好友通过你的海报下载并注册，就成为你的粉丝',
  '2.好友注册时填写你的邀请码，也同样有效',
  `3.好友下单有返利；好友首次购物满${yuan(leastOrder)}元，你得${yuan(rewards.first)}元奖励`,
  '4.已经注册的用户不能再被邀请',
]

export const posters = endpoints({
  /** The posters with the user's invitation code. Guests get those of the operator. */
  'poster_extension/index': ({ office, user = userByUid(office, officialUid)!, siteUrl }) =>
    ok({
      custom: themes.map(
        (theme) => siteUrl + invitationAddress({ ...theme, name: user.username, code: user.inviteCode }),
      ),
      rule: rules.join('\r\n'),
    }),
})
