import type { Plain } from '../contract'

/**
 * The phone's services for the app. Each has one implementation, for the browser. It does whatever a browser can do;
 * the device panel beside the phone plays the rest.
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
  /** Space that the status bar takes from a full-size window. */
  readonly safeTop: number
  /** Space that the home bar takes from a full-size window. */
  readonly safeBottom: number
}

/**
 * Files of the app. Paths look like `cache/…` (cleared with the cache) and `album/…`; they never start with "/".
 * Names made from outside data go through `safeName` first.
 */
export interface Files {
  /** The text of a file; `undefined` if there is no text file of that path. */
  read(path: string): string | undefined
  write(path: string, data: string | Blob): void
  exists(path: string): boolean
  /** Removes a file, or all files of a folder. */
  remove(path: string): void
  /** The URL with which an element of a page shows or plays the file; empty if there is no such file. */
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
  /** Use the existing file instead of loading it again. */
  reuse?: boolean
}

export interface Downloads {
  /** Never rejects. `state` 1: the file is at `path`. `state` 0: it failed, `msg` says why. */
  start(download: Download): Promise<{ state: 1; path: string } | { state: 0; msg: string }>
}

export interface Album {
  /** Saves a picture or a video. On a failure `code` 4 means that the app isn't allowed to write to the album. */
  save(path: string): Promise<{ ok: true } | { ok: false; code: number; msg: string }>
}

interface PickOptions {
  from: 'library' | 'camera' | 'album'
  media: 'picture' | 'video'
  /** How many the user may choose; 1 by default. */
  count?: number
  /** The user crops the picture to this ratio of width to height. */
  crop?: number
}

export interface FilmFacts {
  /** In seconds. */
  duration: number
  /** In bytes. */
  size: number
  /** The path of a picture that shows a frame of the video. */
  picture: string
}

export interface Camera {
  /** Paths of what the user chose; empty if they cancelled. */
  pick(options: PickOptions): Promise<string[]>
  /** `undefined` if the browser can't play the video. */
  filmFacts(path: string): Promise<FilmFacts | undefined>
}

/** Cuts a rectangle out of a picture, on a page that has its own buttons for it. */
interface Clipper {
  /** Fills an element with the picture, which the user moves and zooms below a box of that size in pixels. */
  open(into: HTMLElement, options: { path: string; box: { width: number; height: number } }): Clipping
}

export interface Clipping {
  /** Moves the picture back to where it was at the start. */
  reset(): void
  /** Writes the part in the box to a file; false if the picture couldn't be loaded. */
  save(path: string): Promise<boolean>
}

/**
 * Shows web pages of other sites in an element of the app's page. They run in a sandbox without access to the app. What
 * they report isn't trusted.
 */
export interface Browser {
  open(into: HTMLElement, address: string, reports?: WebReports): WebView
}

interface WebReports {
  /** A page has loaded: the first one, one that a link led to, or one that the user went back to. */
  page?(page: { address: string; title: string }): void
  /** Any other message of the shown page. `origin` is "null" if the page has no origin of its own. */
  message?(data: unknown, origin: string): void
}

export interface WebView {
  /** The origin of the page that was requested; the user may have followed links to other sites since. */
  readonly origin: string
  /** Shows an http or https address, and ignores all others. */
  load(address: string): void
  /** To be called when the phone is online again: loads the page that couldn't be loaded. */
  connect(): void
  reload(): void
  /** False if there is no earlier page. */
  back(): boolean
}

/** Pages hear of a shake through the event `shake`. */
interface Shaking {
  /** Asks the user for access to the movements, where a phone needs that. Works only during a tap. */
  ask(): void
}

export interface Clipboard {
  /** `isPasting`: the user has just tapped a button that pastes. */
  get(isPasting?: boolean): Promise<string>
  /** The text may be a promise. If that gives `undefined`, the clipboard stays as it was. */
  set(text: string | Promise<string | undefined>): Promise<boolean>
}

export type PermissionName = 'storage' | 'camera' | 'location' | 'microphone' | 'phone-r' | 'tracking' | 'notification'

export interface Permissions {
  /** Doesn't ask the user. `isRefused`: the user has refused, and won't be asked again. */
  query(name: PermissionName): { name: string; granted: boolean; isRefused?: boolean }[]
  /** Asks the user once. Later calls return the same answer. */
  request(name: PermissionName): Promise<{ name: string; granted: boolean }[]>
  /** Opens the system's settings, where the user can change the answer. Resolves when they come back. */
  openSettings(name: PermissionName): Promise<void>
}

/** A few settings that are kept when the app clears its storage. */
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
  /** Whether the location services are switched on for the whole phone. */
  enabled(): boolean
  /** The current location, in the coordinates of the map service (BD-09). */
  locate(): Promise<{ status: true; lon: number; lat: number } | { status: false }>
  addressOf(lon: number, lat: number): Promise<({ status: true } & Address) | { status: false }>
}

export interface Address {
  country: string
  province: string
  city: string
  /** `district`, `street` and `streetNumber` are empty if only the city is known. */
  district: string
  street: string
  streetNumber: string
  /** All parts in one text. */
  address: string
}

export interface Notices {
  /** Shows a notice at the top of the phone. A tap on it sends the event `noticeclicked`. */
  show(notice: { title: string; content: string; extra?: Plain; sound?: string }): void
  /**
   * The `extra` of a tapped notice that no page listened for, such as the notice that started the app. Each is returned
   * once.
   */
  tapped(): Plain | undefined
  setBadge(count: number): void
  enabled(): boolean
  openSettings(): void
}

export interface Apps {
  /** Takes an `AppName`, or the name of a package. */
  installed(app: AppName | PackageName): boolean
  /** Opens an app by its link or scheme. On a failure `msg` is the system's message. */
  open(url: string, params?: Record<string, unknown>): Promise<{ ok: true } | { ok: false; msg: string }>
  /** Opens an app by the name of its package; false if it isn't installed. */
  launch(name: PackageName): boolean
  call(number: string): void
  /** Installs a downloaded package, or opens the app's page in the store. Without `name` it updates this app. */
  install(path: string, name?: PackageName): void
}

/** For example "com.autonavi.minimap". */
export type PackageName = `${string}.${string}`

export type AppName =
  'wechat' | 'qq' | 'qzone' | 'weibo' | 'taobao' | 'jd' | 'pdd' | 'vip' | 'baidumap' | 'amap' | 'tencentmap' | 'alipay'

export interface Sounds {
  play(file: string): void
  vibrate(ms?: number): void
}

export interface Player {
  /** Plays a file of the app or a URL over the whole screen. Resolves when the user closes it. */
  play(film: { title: string; video: string }): Promise<void>
}
