import type { Plain } from '../contract'

/**
 * What the app expects of the phone it runs on. Each service has one implementation, for the browser: what a browser
 * can really do is done, what needs a phone is played by the device panel beside the phone.
 */
export interface Device {
  facts: DeviceFacts
  files: Files
  downloads: Downloads
  album: Album
  camera: Camera
  clipper: Clipper
  browser: Browser
  clipboard: Clipboard
  permissions: Permissions
  preferences: Preferences
  scanner: Scanner
  location: Location
  notices: Notices
  apps: Apps
  sounds: Sounds
  shaking: Shaking
  player: Player
}

/** Facts are read afresh each time: a test or the device panel may change them while the app runs. */
export interface DeviceFacts {
  readonly systemType: 'ios' | 'android'
  /** Such as "11" or "17.2". */
  readonly systemVersion: string
  readonly connectionType: 'none' | 'wifi' | '4g' | '5g'
  readonly carrier: string
  readonly darkMode: boolean
  /** The installed app, as its manifest tells. */
  readonly appVersion: string
  readonly appName: string
  readonly appId: string
  /** The Android device id or the iOS advertising id; empty while the user hasn't allowed it. */
  readonly deviceId: string
  readonly winWidth: number
  readonly winHeight: number
  readonly screenWidth: number
  readonly screenHeight: number
  /** Space that the status bar and the home bar take from a full-size window. */
  readonly safeTop: number
  readonly safeBottom: number
}

/**
 * Files of the app. Paths look like `cache/…` (cleared with the cache) and `album/…`; they never start with "/".
 * Names made from outside data go through `safeName` first.
 */
export interface Files {
  /** The text of a file, or nothing when there is none. */
  read(path: string): string | undefined
  write(path: string, data: string | Blob): void
  exists(path: string): 'file' | 'folder' | ''
  remove(path: string): void
  /** An address under which an element of a page can show or play the file; empty when there is none. */
  url(path: string): string
  blob(path: string): Blob | undefined
  /** Size in bytes of everything below `cache/`. */
  cacheSize(): number
  clearCache(): void
}

interface Download {
  url: string
  /** Where to keep the file. */
  path: string
  /** Called with whole per cents while the file comes in. */
  onProgress?: (percent: number) => void
  /** Take a file that is there already instead of loading it again. */
  reuse?: boolean
}

export interface Downloads {
  /** Never rejects. `state` 1: done, the file is at `path`; 0: failed, `msg` tells why. */
  start(download: Download): Promise<{ state: 1; path: string } | { state: 0; msg: string }>
}

export interface Album {
  /** Saves a picture or a video. `code` 4 with a refusal: the app may not write to the album. */
  save(path: string): Promise<{ ok: true } | { ok: false; code: number; msg: string }>
}

interface PickOptions {
  from: 'library' | 'camera' | 'album'
  media: 'picture' | 'video'
  /** How many may be chosen; 1 when left out. */
  count?: number
  /** Lets the user cut the picture to this ratio of width to height. */
  crop?: number
}

export interface FilmFacts {
  /** Seconds. */
  duration: number
  /** Bytes. */
  size: number
  /** The path of a picture of it. */
  picture: string
}

export interface Camera {
  /** Paths of what the user chose; empty when they changed their mind. */
  pick(options: PickOptions): Promise<string[]>
  /** What is to be known of a film that was chosen; nothing when it can't be played. */
  filmFacts(path: string): Promise<FilmFacts | undefined>
}

/** Cuts a rectangle out of a picture, within a page that has buttons of its own for it. */
interface Clipper {
  /** Fills an element of the page with the picture, to be moved and zoomed below a box of that size in pixels. */
  open(into: HTMLElement, options: { path: string; box: { width: number; height: number } }): Clipping
}

export interface Clipping {
  /** Picture and box stand as at the start. */
  reset(): void
  /** Writes what lies in the box to a file of the app; false when there is no picture. */
  save(path: string): Promise<boolean>
}

/**
 * Shows pages of other people in an element of the app's page. They run as strangers: nothing of the app is in their
 * reach, and what they report is only what they say.
 */
export interface Browser {
  open(into: HTMLElement, address: string, reports?: WebReports): WebView
}

interface WebReports {
  /** A page has come, be it the first, one to which a link led, or one to which the user went back. */
  page?(page: { address: string; title: string }): void
  /** Anything else that the shown page sends, with its origin: "null" for a page that has none of its own. */
  message?(data: unknown, origin: string): void
}

export interface WebView {
  /** Where the page comes from that was asked for; links may have led elsewhere since. */
  readonly origin: string
  /** Shows pages of the web; other addresses lead nowhere. */
  load(address: string): void
  /** There is a connection again: what couldn't be shown without one is. */
  connect(): void
  reload(): void
  /** False when there is nothing to go back to. */
  back(): boolean
}

/** Every page hears of a shake as an event. */
interface Shaking {
  /** Asks the user for what some phones tell nobody unasked. To be called within a tap. */
  ask(): void
}

export interface Clipboard {
  /** `isPasting`: the user has just tapped to paste. */
  get(isPasting?: boolean): Promise<string>
  /** The text may still be on its way. Without one everything stays as it was. */
  set(text: string | Promise<string | undefined>): Promise<boolean>
}

export type PermissionName = 'storage' | 'camera' | 'location' | 'microphone' | 'phone-r' | 'tracking' | 'notification'

export interface Permissions {
  /** Answers at once. Who has refused isn't asked again. */
  query(name: PermissionName): { name: string; granted: boolean; isRefused?: boolean }[]
  /** Asks the user once; later calls give the remembered answer. */
  request(name: PermissionName): Promise<{ name: string; granted: boolean }[]>
  /** Leads to where the user can think better of it, and settles when they are back. */
  openSettings(name: PermissionName): Promise<void>
}

/** The few settings that survive the clearing of the app's storage. */
export interface Preferences {
  get(key: string): Promise<string>
  set(key: string, value: string): void
  remove(key: string): void
}

export type Scan =
  | { eventType: 'success'; content: string }
  /** `none`: the scanner gave no answer. */
  | { eventType: 'cameraError' | 'albumError' | 'fail' | 'none' }
  | { eventType: 'cancel' }

export interface Scanner {
  open(): Promise<Scan>
}

export interface Location {
  /** Whether the phone's location services are on at all. */
  enabled(): boolean
  /** One fix, in the coordinates of the map service (BD-09). */
  locate(): Promise<{ status: true; lon: number; lat: number } | { status: false }>
  addressOf(lon: number, lat: number): Promise<({ status: true } & Address) | { status: false }>
}

export interface Address {
  country: string
  province: string
  city: string
  /** This and what follows is empty where the map knows no more than the city. */
  district: string
  street: string
  streetNumber: string
  /** All of it in one text. */
  address: string
}

export interface Notices {
  /** Shows a notice in the phone's notice bar. A tap on it reaches the app as the event `noticeclicked`. */
  show(notice: { title: string; content: string; extra?: Plain; sound?: string }): void
  /** What came along with a notice that was tapped while nobody heard of it, such as the one that has started the app; once. */
  tapped(): Plain | undefined
  setBadge(count: number): void
  enabled(): boolean
  openSettings(): void
}

export interface Apps {
  /** Takes one of the app's own names for apps, or the name of a package. */
  installed(app: AppName | PackageName): boolean
  /** Opens an app by its link or scheme. On a failure `msg` is the system's own text. */
  open(url: string, params?: Record<string, unknown>): Promise<{ ok: true } | { ok: false; msg: string }>
  /** Opens an app by the name of its package; false when it isn't there. */
  launch(name: PackageName): boolean
  call(number: string): void
  /** Installs a downloaded package, or opens the app's page in the store. Without a name it is this app's own. */
  install(path: string, name?: PackageName): void
}

/** Such as "com.autonavi.minimap". */
export type PackageName = `${string}.${string}`

export type AppName =
  'wechat' | 'qq' | 'qzone' | 'weibo' | 'taobao' | 'jd' | 'pdd' | 'vip' | 'baidumap' | 'amap' | 'tencentmap' | 'alipay'

export interface Sounds {
  play(file: string): void
  vibrate(ms?: number): void
}

export interface Player {
  /** Plays a video over the whole screen: a file of the app, or an address. Settles when the user has seen enough. */
  play(film: { title: string; video: string }): Promise<void>
}
