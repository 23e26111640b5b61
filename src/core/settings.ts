import { engine, storage, type Plain } from '@/engine/page'
import { pelDoisNullVux } from './format'
import { hasConsent, type Value } from './globals'
import { pelDoajaxRequestVux } from './request'

/** Switches, amounts and texts by name. */
export type SettingGroup = Partial<Record<string, Value>>

/**
 * The operator's settings for the app. These are the ones that core reads. Each folder declares its own:
 *
 *     declare module '@/core/settings' {
 *       interface AppSetting {
 *         kefu?: SettingGroup
 *       }
 *     }
 */
export interface AppSetting {
  base?: BaseSetting
  /** 1: users have a grade; otherwise an agent type and a level within it. */
  commission_mode?: Value
  /** 1: agents need a Taobao channel authorisation. */
  agentChannel?: Value
  /** 1: agents also need a member id. */
  agentSpecial?: Value
  /** The id of the app's mini program. */
  original_id?: string
  /** The id of the mall's mini program. */
  mall_original_id?: string
  shanyanAndroidAppid?: string
  shanyanIosAppid?: string
  push?: SettingGroup
  share?: SettingGroup
  tencentAds?: SettingGroup
  xiaodian?: SettingGroup
}

/** Settings for the whole app. Folders add their own. */
export interface BaseSetting {
  name?: Value
  /** 1: show a stored reply first, and load a newer one in the background. */
  appcache?: Value
  firewall_value?: Value
  /** The version that is under review for iOS. */
  ios_version?: Value
  /** 1: open the coupon search for copied texts without goods. */
  searchLayer?: Value
}

export const setting = (): AppSetting => storage.get<AppSetting>('setting') ?? {}

/** Settings that are 0 while a store reviews the iOS app. */
const hiddenInReview = {
  base: ['goodsRebate'],
  agent: ['status_ios'],
  share: ['profit', 'shareApp'],
  register: ['ios_third_party_qq', 'ios_third_party_taobao', 'ios_third_party_wechat'],
} as const

/** Loads the app's settings into the storage, from which all pages read them. */
export async function pelDogetSettingVux() {
  const url = 'app_setting/appSetting'
  const reply = await pelDoajaxRequestVux<{ setting: AppSetting; marketing: Plain } | null>(url, 'GET')
  if (!reply?.code || !reply.data?.setting) return
  const { setting: fresh, marketing } = reply.data
  const { systemType, appVersion } = engine.device.facts
  if (systemType === 'ios' && fresh.base?.ios_version === appVersion) {
    for (const [group, fields] of Object.entries(hiddenInReview)) {
      const values = ((fresh as Plain)[group] ??= {})
      for (const field of fields) values[field] = 0
    }
  }
  if (!pelDoisNullVux(fresh.base?.firewall_value)) storage.set('firewallToken', fresh.base!.firewall_value)
  storage.set('setting', fresh)
  storage.set('marketing', marketing)
  storage.set('appPushModelType', fresh.push?.set)
  void shanYanInit()
}

let isCarrierAsked = false

/**
 * Prepares the login with one tap, which the carrier offers. Runs once, and only if the user has agreed to the privacy
 * policy. `shanYanPreLogin` tells the login page whether the carrier knows the phone number.
 */
export async function shanYanInit() {
  const { shanyanIosAppid, shanyanAndroidAppid } = setting()
  const appId = engine.device.facts.systemType === 'ios' ? shanyanIosAppid : shanyanAndroidAppid
  if (isCarrierAsked || !appId || !hasConsent()) return
  isCarrierAsked = true
  storage.set('shanYanPreLogin', 'false')
  const { carrier } = engine.partners
  const isReady = ({ code }: { code: number }) => code === 1022
  if (isReady(await carrier.init(appId)) && isReady(await carrier.prefetch())) storage.set('shanYanPreLogin', 'true')
}
