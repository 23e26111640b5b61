import { storage } from '@/engine/page'
import { pelDoisNullVux } from './format'

/* What every page may ask about the app's present state. Storage is read afresh each time. */

/** The server sends switches and amounts as numbers or as texts. */
export type Value = string | number

/** Whether a switch is 1, as a number or as a text. */
export const isOn = (value: unknown) => Number(value) === 1

type Group<Field extends string = string> = { [field in Field]?: Value }

type BaseField =
  | 'appcache'
  | 'buy_economize'
  | 'canshop'
  | 'copyright_name'
  | 'details_login'
  | 'estimated_economize'
  | 'firewall_value'
  | 'getcoupon'
  | 'goodsAdlayer'
  | 'goodsRebate'
  | 'goodsRecommend'
  | 'goodsRecommendType'
  | 'hasWechat'
  | 'imgvideo'
  | 'ios_version'
  | 'isHomeChannel'
  | 'isHomeLogin'
  | 'name'
  | 'phone_third'
  | 'phone_wx'
  | 'pid'
  | 'recommend_url'
  | 'regular'
  | 'searchCoupon'
  | 'searchLayer'
  | 'searchType2'
  | 'suningregular'
  | 'upgrade_economize'
  | 'videoPlayer'
  | 'vipregular'

/** The settings that the operator keeps on the server. */
export interface AppSetting {
  /** 1: a user has one grade; otherwise an agent type and a level within it. */
  commission_mode?: Value
  /** 1: agents need a Taobao channel authorisation, and with `agentSpecial` 1 a member id too. */
  agentChannel?: Value
  agentSpecial?: Value
  alipay?: Value
  wxpay?: Value
  original_id?: string
  mall_original_id?: string
  ismallshare?: Value
  site_privacy?: Value
  transfer_type?: Value
  shanyanAndroidAppid?: string
  shanyanIosAppid?: string
  base?: Group<BaseField> & { searchChoices?: Group<'taobao' | 'jd' | 'pdd' | 'mgj' | 'vip' | 'suning'> }
  agent?: Group
  anchor?: Group
  baichuan?: Group
  cash?: Group
  condition?: Group
  kefu?: Group
  mall?: Group
  protocol?: Group
  push?: Group
  register?: Group
  share?: Group
  taobao?: Group
  tencentAds?: Group
  xiao?: Group
  xiaodian?: Group
  KFC?: Group
  renwuqiang?: Group
  sanliuwu?: Group
}

export const setting = (): AppSetting => storage.get<AppSetting>('setting') ?? {}

/** A stored value, or the empty text where the app counts it as none. */
export function stored(key: string): string {
  const value = storage.get<Value>(key)
  return pelDoisNullVux(value) ? '' : String(value)
}

/** The user who is logged in, or the empty text. */
export const uid = () => stored('uid')

/** Whether the user has agreed to the privacy policy: partners, pushes and the clipboard wait for that. */
export const hasConsent = () => String(storage.get('isShowGuide')) === 'true'
