import type { AddressRecord } from './addresses'

declare module '@/engine/page' {
  interface Answers {
    /** Where the picture that was cut is now. */
    'user/image-tailor': { img: string }
  }
  interface Events {
    loginSuccessEvent: { login: 'yes' }
    loginOutSuccessEvent: undefined
    registersuccess: undefined
    /** Something that users set has changed. */
    siteSuccess: { mobile: string } | undefined
    userSiteImpowerSuccess: undefined
    'win-address-sse': { index: string; status?: boolean; list?: AddressRecord }
  }
}
