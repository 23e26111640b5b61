import manifest from './manifest.json' with { type: 'json' }

/**
 * The settings of the build. An environment variable with `APP_` before the name replaces a setting. It has to be set when
 * the app is built and when the back office starts.
 */
export interface BuildSettings {
  /** Signs every request; shared with the server. */
  serverAuthCode: string
  /** The fixed text before the signed fields of a request. */
  signPrefix: string
  /** The end of the text whose digest proves that the puzzle before an SMS code was solved. */
  smsSignSuffix: string
  /** The token for uploads until the server has sent one. */
  firewallToken: string
  /** The platform's id of this app. */
  serverAppid: string
  /** The text before the names of page folders and pages. */
  prefix: string
  /** The text after the names of page folders and pages. */
  suffix: string
  /** The feature words of the build, separated by commas. */
  appTypeGloble: string
  /** The address of the posting-robot service. */
  robotServiceUrl: string
  /** The picture of the puzzle that comes before an SMS code. */
  captchaImage: string
  /** The address of Taobao's service for search suggestions. */
  keywordService: string
  /** The app's key for Tencent's map app, from its developer site. */
  tencentMapKey: string
  /** The host name for partners' pages that come from the app's own server. */
  partnerHost: string
  /** The hosts whose web pages may call the app, separated by commas. */
  trustedHosts: string
  /** The page of the coupon partner. */
  couponPartner: string
  /** The page of the fast-food partner. */
  foodPartner: string
  /** The mini program that web pages can open. */
  webMiniProgram: string
  /** The folder of the goods pages in the mall's mini program. */
  miniProgramGoods: string
  /** The picture for web pages that name none. */
  samplePicture: string
}

declare const __BUILD_SETTINGS__: BuildSettings

export const build: BuildSettings = __BUILD_SETTINGS__
export { messageKind, messageKinds, shopKinds, type KindsOpening } from './message-kinds.ts'
export { manifest }
