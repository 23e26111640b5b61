import { absolute } from '../core/addresses.ts'
import { isWithin, periods } from '../core/periods.ts'
import { endpoints, forUser, ok, type UserCall } from '../endpoints.ts'
import { fromAbove } from '../from-above.ts'
import { price } from '../money.ts'
import type { Office } from '../office.ts'
import { channelUrl } from '../partners/taobao.ts'
import { levels } from './levels.ts'
import { payouts } from './settings.ts'
import type { StoreRules, User } from './users.ts'

/** A user's balance in cents. `trade` sets how it is read. */
export const [balanceOf, readBalanceWith] = fromAbove((_office: Office, _user: User) => 0)

const rules = 'balance integral bai jifen coupon_fee coupon_manage_power fixed_commission goods_lv'.split(' ')

/** The rules of a store with the names that the app reads, such as `mall_bai` or `o2o_bai`. */
const prefixed = (kind: 'mall' | 'o2o', { merchant }: User) =>
  Object.fromEntries(rules.map((name) => [`${kind}_${name}`, merchant?.rules[kind][name as keyof StoreRules] ?? 0]))

const levelOf = ({ grade, upgradeInReview }: User, siteUrl: string) => {
  const { name, color, icon, agentType, agentLevel } = levels[grade]
  return {
    grade,
    agent_type: agentType,
    agent: agentLevel,
    agent_now_name: name,
    agent_now_color: color,
    agent_now_img: absolute(siteUrl, icon),
    agent_next: grade + 1 < levels.length ? grade + 1 : -1,
    agent_next_name: levels[grade + 1]?.name ?? '',
    upgrade_switch: upgradeInReview ? 0 : 1,
  }
}

/** The record of the user who asks. It says only whether there is a pay password. */
function userInfo({ office, user, siteUrl }: UserCall) {
  const { merchant, anchor, bound } = user
  const isMerchant = merchant?.status === 1
  return {
    uid: user.uid,
    username: user.username,
    avatar: absolute(siteUrl, user.avatar),
    mobile: user.mobile,
    sex: user.sex,
    birthday: user.birthday,
    id_card: user.idCard,
    real_name: user.realName,
    wchat: user.wchat,
    alipay: user.alipay,
    pay_password: user.payPassword ? '1' : '',
    money: price(balanceOf(office, user)),
    code: user.inviteCode,
    code_num: user.codeChanges,
    signStatus: isWithin(user.signed, periods(office).today) ? 1 : 0,
    ...levelOf(user, siteUrl),
    is_mall_agent: '',

    channel_url: channelUrl(office, user, siteUrl),
    relation_id: user.relationId,
    special_id: user.specialId,
    bind_wxid: bound.wechat ?? '',
    bind_qqid: bound.qq ?? '',
    bind_tbid: bound.taobao ?? '',

    ajpush_switch: user.push,
    privacy_switch: user.privacy,
    api_idcard_open: payouts(office).needIdCard ? 1 : 0,
    is_pay_card: user.hasCard ? 1 : 0,

    ismerchant: isMerchant ? 1 : 0,
    shopId: isMerchant ? merchant.shopId : '',
    upgoods: isMerchant && merchant.maySell ? 1 : 0,
    mallStoreId: isMerchant ? merchant.mallStoreId : '',
    o2oStoreId: isMerchant ? merchant.o2oStoreId : '',
    ...prefixed('mall', user),
    ...prefixed('o2o', user),

    anchor_type: anchor && !anchor.isBanned ? anchor.type : 0,
    anchor_id: anchor?.id ?? '',
    anchor_roomID: anchor?.roomId ?? '',
  }
}

export const profile = endpoints({
  /**
   * The app compares this token with its own, and ends the session if they differ. After a newer login on another phone the
   * reply is empty, because the old session must not learn the new token.
   */
  'user/userToken': ({ user, fields }) =>
    ok(
      user
        ? {
            token: fields.token,
            relationId: user.relationId,
            specialId: user.specialId,
            code_num: user.codeChanges,
            upgrade_switch: user.upgradeInReview ? 0 : 1,
          }
        : { token: '' },
    ),

  'user/getUserInfo': forUser((call) => ok(userInfo(call))),

  /** The app calls this at each start. */
  'user/userTrigger': forUser(({ office, user }) => {
    user.seen = office.seconds()
    return ok('')
  }),
})
