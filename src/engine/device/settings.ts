import { reactive, watch } from 'vue'
import manifest from '../../../config/manifest.json'
import { parseJson } from '../plain'
import type { AppName, PermissionName } from './types'

export type Answer<Fixed extends string> = 'ask' | Fixed

/**
 * What a phone and the people outside the app decide. The device panel shows this record, and a journey sets the same
 * values by name. Where it says `ask`, the person at the phone answers on a sheet; anything else happens by itself.
 */
export interface Settings {
  systemType: 'ios' | 'android'
  systemVersion: string
  connection: 'none' | 'wifi' | '4g' | '5g'
  /** The name of the SIM card's carrier; empty without a card. */
  carrier: string
  /** The number of the SIM card. */
  mobile: string
  darkMode: boolean
  /** The installed version of the app. */
  appVersion: string

  permissions: Record<PermissionName, Answer<'granted' | 'refused'>>
  apps: Record<AppName, boolean>
  /** Names of the packages that the app had installed. */
  packages: string[]
  /** The outside account, by its id, that the user chose last. */
  accounts: { wechat: string; qq: string; taobao: string }

  locationOn: boolean
  /** One of `cities`, or empty for the place where this browser really is. */
  city: string

  /** What was copied last outside the app. */
  clipboard: string
  /** The text of the code that lies before the camera. */
  code: string
  /** The notes of a hot update that waits; empty when there is none. */
  hotUpdate: string
  /** The number on the app's icon. */
  badge: number

  permission: Answer<'granted' | 'refused'>
  payment: Answer<'paid' | 'cancelled' | 'failed'>
  share: Answer<'shared' | 'cancelled' | 'failed'>
  login: Answer<'agreed' | 'refused'>
  scan: Answer<'success' | 'cancel' | 'fail' | 'cameraError' | 'albumError' | 'none'>
  advert: Answer<'watched' | 'closed' | 'missing'>
}

const key = 'panel:settings'

/** A real phone tells what it is; on a computer the phone is an Android one. */
function system(): Pick<Settings, 'systemType' | 'systemVersion'> {
  const ios = /(?:iPhone|iPad).*? OS (\d+(?:_\d+)?)/.exec(navigator.userAgent)
  if (ios) return { systemType: 'ios', systemVersion: ios[1].replace('_', '.') }
  return { systemType: 'android', systemVersion: /Android (\d+)/.exec(navigator.userAgent)?.[1] ?? '14' }
}

const firstDay = (): Settings => ({
  ...system(),
  connection: 'wifi',
  carrier: '中国移动',
  mobile: '13800000001',
  darkMode: false,
  appVersion: manifest.version,
  permissions: {
    storage: 'ask',
    camera: 'ask',
    location: 'ask',
    microphone: 'ask',
    'phone-r': 'ask',
    tracking: 'ask',
    notification: 'granted',
  },
  apps: {
    wechat: true,
    qq: true,
    qzone: true,
    weibo: true,
    taobao: true,
    jd: true,
    pdd: true,
    vip: true,
    alipay: true,
    baidumap: true,
    amap: true,
    tencentmap: false,
  },
  packages: [],
  accounts: { wechat: '', qq: '', taobao: '' },
  locationOn: true,
  city: '杭州市',
  clipboard: '',
  code: '',
  hotUpdate: '',
  badge: 0,
  permission: 'ask',
  payment: 'ask',
  share: 'ask',
  login: 'ask',
  scan: 'ask',
  advert: 'ask',
})

/** The settings as they were left, kept at every change. */
export function loadSettings(): Settings {
  const start = firstDay()
  const kept = parseJson<Partial<Settings>>(localStorage.getItem(key)) ?? {}
  const settings = reactive<Settings>({
    ...start,
    ...kept,
    permissions: { ...start.permissions, ...kept.permissions },
    apps: { ...start.apps, ...kept.apps },
    accounts: { ...start.accounts, ...kept.accounts },
  })
  // At once, so that a restart right after a change finds it. What was copied may be a password: it isn't kept.
  watch(settings, () => localStorage.setItem(key, JSON.stringify({ ...settings, clipboard: '' })), { flush: 'sync' })
  // The server hangs up on whatever a phone without a connection asks for, be it a call or a picture.
  watch(
    () => settings.connection,
    (connection) => void (document.cookie = `connection=${connection}; path=/; samesite=lax`),
    { flush: 'sync', immediate: true },
  )
  return settings
}
