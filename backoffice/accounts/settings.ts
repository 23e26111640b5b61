import { appSettings } from '../core/settings.ts'
import { unsavedSlice } from '../office.ts'

export const registration = appSettings(
  {
    /** 1: an invitation code is required, 2: it may be left out, 0: nobody is asked. */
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

/** With `phone_wx` 1 users are asked to bind a phone and an outside account: 0 WeChat, 1 QQ, 2 Taobao. */
export const binding = appSettings({ phone_wx: 1, phone_third: '0' }, 'base')

/** The app's accounts at the carriers, for logins with one tap. */
appSettings({ shanyanAndroidAppid: 'carrier-android', shanyanIosAppid: 'carrier-ios' })

/** Whether earnings are paid out only to people whose identity is known. */
export const payouts = unsavedSlice('payouts', () => ({ needIdCard: false }))
