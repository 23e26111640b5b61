import { H, storage } from '@/engine/page'
import { pelDoisNullVux, toCents } from './format'
import { isOn, stored, type Value } from './globals'
import { pelDoajaxRequestVux } from './request'
import { pelDoisLoginOpenTwoVux, pelDologinOutVux, pelDouserStrongVux } from './session'
import { setting } from './settings'
import { userFields, type UserField } from './user-record'

/** Fields that have another name in the server's reply. */
const renamed: Partial<Record<UserField, string>> = {
  idCard: 'id_card',
  specialId: 'special_id',
  relationId: 'relation_id',
  isUpgoods: 'upgoods',
  ajpushSwitch: 'ajpush_switch',
  apiIdcardOpen: 'api_idcard_open',
  mallBalance: 'mall_balance',
  o2oBalance: 'o2o_balance',
  mallIntegral: 'mall_integral',
  o2oIntegral: 'o2o_integral',
  mallCouponManagePower: 'mall_coupon_manage_power',
  o2oCouponManagePower: 'o2o_coupon_manage_power',
  mallFixedCommission: 'mall_fixed_commission',
  o2oFixedCommission: 'o2o_fixed_commission',
  mallGoodsLv: 'mall_goods_lv',
  o2oGoodsLv: 'o2o_goods_lv',
  mallCouponFee: 'mall_coupon_fee',
  o2oCouponFee: 'o2o_coupon_fee',
  mallBai: 'mall_bai',
  o2oBai: 'o2o_bai',
  mallJifen: 'mall_jifen',
  o2oJifen: 'o2o_jifen',
  anchor_roomid: 'anchor_roomID',
}

/** The mall has levels of its own. For its agents, these fields replace the general ones. */
const mallLevel: Partial<Record<UserField, string>> = {
  mall_agent_now_name: 'agent_now_name',
  mall_agent_now_color: 'agent_now_color',
  mall_agent_now_img: 'agent_now_img',
  mall_agent_next: 'agent_next',
  mall_agent_next_name: 'agent_next_name',
  mall_upgrade_switch: 'upgrade_switch',
}

/** Pages only need to know whether these are set, so only that is stored. */
const secrets = ['pay_password', 'idCard'] as const

/** The user as stored: the whole record under `USER`, and each field under its own key. */
export type UserRecord = Record<UserField, Value>

/** The reply to `user/getUserInfo`. */
export type UserInfo = Record<string, Value>

export function toUserRecord(info: UserInfo): UserRecord {
  const isGraded = isOn(setting().commission_mode)
  const hasMallLevel = !pelDoisNullVux(info.is_mall_agent)
  const record = Object.fromEntries(
    userFields.map((field) => [field, info[(!hasMallLevel && mallLevel[field]) || renamed[field] || field]]),
  ) as UserRecord
  record.agentType = isGraded ? info.grade : info.agent_type
  record.agentLevel = isGraded ? info.grade : info.agent
  record.agentStatus = record.agentType
  record.username = String(info.username ?? '').replace(/[?|\uE42D]/g, '')
  for (const field of secrets) record[field] = pelDoisNullVux(record[field]) ? '' : '1'
  return record
}

/** The fields of the level. For agents of the mall, only the name shows a change. */
const levelFields = ['agentType', 'agentLevel', 'agent_now_name'] as const

/**
 * Writes changes into the stored user, so that all pages find them before the server is asked again. An event tells the pages
 * when the level has changed, because prices, earnings and what the user may do depend on it.
 */
export function changeStoredUser(changes: Partial<UserRecord>) {
  const before = storage.get<UserRecord>('USER')
  const user = { ...before, ...changes }
  storage.set('USER', user)
  pelDouserStrongVux(changes)
  if (levelFields.some((field) => before?.[field] !== undefined && String(before[field]) !== String(user[field])))
    H.sendEvent('upgradeSuccessful')
}

/**
 * Loads the current user into the stored record. If the server refuses, the session is checked, and ended when it is over.
 * Resolves to `undefined` when no usable reply came, or when another user has logged in meanwhile.
 */
export async function refreshUser(): Promise<{ user: UserRecord; info: UserInfo } | undefined> {
  const token = storage.get('token')
  const reply = await pelDoajaxRequestVux<UserInfo>('user/getUserInfo', 'POST')
  if (!reply || storage.get('token') !== token) return undefined
  if (Number(reply.code) !== 1) {
    if ((await pelDoisLoginOpenTwoVux()) === false) pelDologinOutVux(true)
    return undefined
  }
  const user = toUserRecord(reply.data)
  changeStoredUser(user)
  return { user, info: reply.data }
}

/** Whether the user's balance covers an amount in yuan. Money may have come in since it was last read. */
export async function canAfford(amount: Value): Promise<boolean> {
  const isEnough = () => toCents(stored('money')) >= toCents(amount)
  if (!isEnough()) await refreshUser()
  return isEnough()
}
