import { appSettings } from '../core/settings.ts'
import { unsavedSlice } from '../office.ts'

export const registration = appSettings(
  {
    /** 1: new users need an invitation code, 2: they may leave it out, 0: the app doesn't ask. */
    inviteCode: '2',
    mobile: 1,
    third_party_wechat: 'wechat',
    third_party_qq: 'qq',
    third_party_taobao: 'taobao',
    ios_third_party_wechat: 'wechat',
    ios_third_party_qq: 'qq',
    ios_third_party_taobao: 'taobao',
  },
  'register',
)

/** With `phone_wx` 1 the app asks users to bind a phone number and an outside account: 0 WeChat, 1 QQ, 2 Taobao. */
export const binding = appSettings({ phone_wx: 1, phone_third: '0' }, 'base')

/** The ids of the app at the carriers, for logins with one tap. */
appSettings({ shanyanAndroidAppid: 'carrier-android', shanyanIosAppid: 'carrier-ios' })

/** Whether users need to enter their identity card before a payout. */
export const payouts = unsavedSlice('payouts', () => ({ needIdCard: false }))
