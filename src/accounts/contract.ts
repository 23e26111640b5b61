import type { Value } from '@/core'
import type { DateQuestion } from '@/kit'
import type { AddressRecord } from './addresses'
import type { LoginRecord, Registration } from './login/record'
import type { ValueQuestion } from './settings/one-value'

/** With `matter` 1 it is a number at which customers reach a store. */
interface StorePhone {
  matter?: Value
  shoptype?: string
  id?: Value
  type?: string
}

declare module '@/engine/page' {
  interface PageParams {
    /** `content` is what the scanned code says. */
    'layer/home-login': { content?: string }
    'login/code': LoginRecord | Registration
    'login/invitation': LoginRecord
    'login/login': None
    'login/login-key': { mobile: string }
    'login/login-password': None
    'login/login-phone': Partial<LoginRecord>
    'login/reg-phone': { mobile?: string; inviteCode?: string }
    /** With `type` 1 the user chooses one; `address` is the one in use, and `backName` the name of the answer. */
    'user/address': { type?: Value; address?: AddressRecord; backName?: string; title?: string }
    'user/bind-phone': StorePhone & { title?: string }
    'user/change-password': None
    'user/change-password-win': { title?: string }
    'user/change-phone': StorePhone & { mobile?: Value }
    'user/change-phone-win': StorePhone & { mobile?: Value; title?: string }
    'user/common-site': ValueQuestion
    'user/common-site-win': ValueQuestion
    'user/edit-address': { list?: Partial<AddressRecord>; title?: string }
    'user/image-tailor': { img: string; callbackName?: string }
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
    /** Where the picture that was cut is now. */
    'user/image-tailor': { img: string }
  }
  interface Events {
    loginSuccessEvent: { login: 'yes' }
    /** A session is over, whoever has ended it. */
    loginOutSuccessEvent: undefined
    /** Somebody else is logged in than before: the main window starts anew, all others are closed. */
    otherUserEvent: undefined
    registersuccess: undefined
    /** Something that users set has changed. */
    siteSuccess: { mobile: string } | undefined
    userSiteImpowerSuccess: undefined
    'win-address-sse': { index: string; status?: boolean; list?: AddressRecord }
  }
}
