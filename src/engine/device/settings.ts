import { reactive, watch } from 'vue'
import manifest from '../../../config/manifest.json'
import { parseJson } from '../plain'
import type { AppName, PermissionName } from './types'

export type Answer<Fixed extends string> = 'ask' | Fixed

/**
 * Everything that the phone and people outside the app decide. The device panel edits this record, and journeys set the
 * same fields. `ask` means: the user answers on a sheet. All other values answer by themselves.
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
  /** Packages that the app has installed, if they aren't among `apps`. */
  packages: string[]
  /** For each provider, the id of the account that the user chose last. */
  accounts: { wechat: string; qq: string; taobao: string }

  locationOn: boolean
  /** A name from `cities`, or empty for the real location of this browser. */
  city: string

  /** The text that was copied last. */
  clipboard: string
  /** The text of the QR code in front of the camera. */
  code: string
  /** The description of a hot update that can be installed; empty if there is none. */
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

/** A real phone says which system it has. On a computer the phone is an Android phone. */
function system(): Pick<Settings, 'systemType' | 'systemVersion'> {
  const ios = /(?:iPhone|iPad).*? OS (\d+(?:_\d+)?)/.exec(navigator.userAgent)
  if (ios) return { systemType: 'ios', systemVersion: ios[1].replace('_', '.') }
  return { systemType: 'android', systemVersion: /Android (\d+)/.exec(navigator.userAgent)?.[1] ?? '14' }
}

const defaults = (): Settings => ({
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

/** Loads the settings, and saves each change. */
export function loadSettings(): Settings {
  const base = defaults()
  const kept = parseJson<Partial<Settings>>(localStorage.getItem(key)) ?? {}
  const settings = reactive<Settings>({
    ...base,
    ...kept,
    permissions: { ...base.permissions, ...kept.permissions },
    apps: { ...base.apps, ...kept.apps },
    accounts: { ...base.accounts, ...kept.accounts },
  })
  // Save synchronously, so that a restart right after a change finds it. The clipboard isn't saved, as it may contain a
  // password.
  watch(settings, () => localStorage.setItem(key, JSON.stringify({ ...settings, clipboard: '' })), { flush: 'sync' })
  // The server reads this cookie: with `none` it closes every request, even for pictures.
  watch(
    () => settings.connection,
    (connection) => void (document.cookie = `connection=${connection}; path=/; samesite=lax`),
    { flush: 'sync', immediate: true },
  )
  return settings
}
