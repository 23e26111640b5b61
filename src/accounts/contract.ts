import type { AddressRecord } from './addresses'

declare module '@/engine/page' {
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
