import manifest from './manifest.json' with { type: 'json' }

/**
 * The settings of one build of the app. Each can be replaced by an environment variable of the same name with
 * `APP_` before it, read when the app is built and when the back office starts, so that both always agree.
 */
export interface BuildSettings {
  /** Signs every request; shared with the server. */
  serverAuthCode: string
  /** The fixed text before the signed fields of a request. */
  signPrefix: string
  /** The end of the text whose digest asks for an SMS code after the puzzle. */
  smsSignSuffix: string
  /** Lets pictures in while the server has not sent a token of its own. */
  firewallToken: string
  /** The platform's id of this app. */
  serverAppid: string
  /** How the build wraps the names of page folders and pages. */
  prefix: string
  suffix: string
  /** The feature words of the build, separated by commas. */
  appTypeGloble: string
  /** Address of the posting-robot service, scheme included. */
  robotServiceUrl: string
  /** The picture of the puzzle that comes before an SMS code. */
  captchaImage: string
  /** Address of Taobao's open service that completes what is typed into a search. */
  keywordService: string
  /** Names the app to the map app of Tencent; got from its developer site. */
  tencentMapKey: string
  /** The host name that the phone gives to partners whose pages come from the app's own server. */
  partnerHost: string
  /** Whose web pages may ask the app for something: host names, separated by commas. */
  trustedHosts: string
  /** The pages of the coupon and of the fast-food partner. */
  couponPartner: string
  foodPartner: string
  /** The mini program that web pages can open. */
  webMiniProgram: string
  /** The folder in which the mall's mini program has its pages of goods. */
  miniProgramGoods: string
  /** Stands in where a web page names no picture. */
  samplePicture: string
}

declare const __BUILD_SETTINGS__: BuildSettings

export const build: BuildSettings = __BUILD_SETTINGS__
export { messageKind, messageKinds, shopKinds } from './message-kinds.ts'
export { manifest }
