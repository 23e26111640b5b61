import type { Value } from '@/core'
import type { DateQuestion } from '@/kit'
import type { AddressRecord } from './addresses'
import type { LoginRecord, Registration } from './login/record'
import type { ValueQuestion } from './settings/one-value'

/** With `matter` 1 it is the phone number of a merchant's store, otherwise the user's own. */
interface StorePhone {
  matter?: Value
  shoptype?: string
  id?: Value
  type?: string
}

declare module '@/engine/page' {
  interface PageParams {
    /** `content` is the text of the scanned code. */
    'layer/home-login': { content?: string }
    'login/code': LoginRecord | Registration
    'login/invitation': LoginRecord
    'login/login': None
    'login/login-key': { mobile: string }
    'login/login-password': None
    'login/login-phone': Partial<LoginRecord>
    'login/reg-phone': { mobile?: string; inviteCode?: string }
    /**
     * With `type` 1 the user chooses an address. `address` is the one in use, and `backName` the name of the answer.
     */
    'user/address': { type?: Value; address?: AddressRecord; backName?: string; title?: string }
    'user/bind-phone': StorePhone & { title?: string }
    'user/change-password': None
    'user/change-password-win': { title?: string }
    'user/change-phone': StorePhone & { mobile?: Value }
    'user/change-phone-win': StorePhone & { mobile?: Value; title?: string }
    'user/common-site': ValueQuestion
    'user/common-site-win': ValueQuestion
    'user/edit-address': { list?: Partial<AddressRecord>; title?: string }
    'user/image-tailor': { img: string; callbackName?: string; ratio?: number }
    'user/impower': { title?: string }
    'user/logout': { title?: string }
    'user/pay-password': None
    'user/pay-password-win': { title?: string }
    /** The codes of the switches that are on. */
    'user/privacy-switch': { privacy?: Value; title?: string }
    'user/push': { ajpush?: Value; title?: string }
    'user/select-date': DateQuestion & { callbackName: string }
    'user/site': None
    'user/wx-bind': None
    'user/zfb-bind': { callbackName?: string }
    'user/zfb-bind-win': { callbackName?: string; title?: string }
  }
  interface Answers {
    /** `img` is the path of the new picture. */
    'user/image-tailor': { img: string }
  }
  interface Events {
    loginSuccessEvent: { login: 'yes' }
    /** A session has ended. Either the user has logged out, or the server has ended it. */
    loginOutSuccessEvent: undefined
    /** Another user than before has logged in. The main window starts again, and all other windows close. */
    otherUserEvent: undefined
    registersuccess: undefined
    /** The user has changed a setting or a field of their record. `mobile` is given for a phone number. */
    siteSuccess: { mobile: string } | undefined
    userSiteImpowerSuccess: undefined
    'win-address-sse': { index: string; status?: boolean; list?: AddressRecord }
  }
}
