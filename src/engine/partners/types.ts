/**
 * What the app expects of its partners' SDKs. The phone plays them: on a cashier sheet one pays, cancels or fails, on a
 * login sheet one agrees or refuses. Every answer comes as a promise that always settles.
 */
export interface Partners {
  payment: Payment
  wechat: Wechat
  qq: Qq
  weibo: Weibo
  taobao: Taobao
  carrier: Carrier
  push: Push
  adverts: Adverts
  maps: Maps
  chat: Chat
  messenger: Messenger
  livePlayer: LivePlayer
  livePusher: LivePusher
  updates: Updates
  storage: ObjectStorage
}

/** The payment provider books a payment on the server before the app hears of it. */
export interface Payment {
  /** Takes the order text that the server signed. `code` "9000" is paid. */
  alipay(orderInfo: string): Promise<{ code: string }>
  /** `status` true is paid; otherwise `code` −2 is cancelled, any other a failure. */
  wechat(order: WxPayParams): Promise<{ status: true } | { status: false; code: number }>
}

export interface WxPayParams {
  orderId: string
  mchId: string
  nonceStr: string
  timeStamp: string
  package: string
  sign: string
}

/** Something to share: one picture, a text, a link card, a mini-program card or several files. */
export interface SharedContent {
  text?: string
  title?: string
  description?: string
  thumb?: string
  /** Local paths or addresses. */
  pictures?: string[]
  video?: string
  url?: string
  miniProgram?: { userName: string; path: string; webpageUrl?: string; miniProgramType?: string }
}

/** `code` 0 with `ok` false: the app is missing. */
export type ShareResult = { ok: true } | { ok: false; code: number; msg: string }

export interface Wechat {
  installed(): boolean
  /** Asks the user; the code is good for one exchange. */
  auth(): Promise<{ status: true; code: string } | { status: false; code: number }>
  token(code: string): Promise<{ status: true; accessToken: string; openId: string } | { status: false; code: number }>
  userInfo(
    accessToken: string,
    openId: string,
  ): Promise<
    | { status: true; nickname: string; headimgurl: string; sex: number; unionid: string; openid: string }
    | { status: false; code: number }
  >
  share(scene: 'session' | 'timeline' | 'favorite', thing: SharedContent): Promise<ShareResult>
  openMiniProgram(program: {
    apiKey: string
    miniProgramType: string
    userName: string
    path: string
  }): Promise<ShareResult>
}

export interface Qq {
  installed(): boolean
  login(): Promise<{ status: true; openId: string; accessToken: string } | { status: false }>
  userInfo(): Promise<{ status: true; nickname: string; figureurl_qq_2: string; gender: string } | { status: false }>
  share(scene: 'QFriend' | 'QZone', thing: SharedContent): Promise<ShareResult>
}

export interface Weibo {
  installed(): boolean
  share(thing: SharedContent): Promise<ShareResult>
}

export interface Taobao {
  init(): Promise<boolean>
  /** An empty answer means that the user refused, or, on iOS, that the SDK has nothing to say yet. */
  showLogin(): Promise<TaobaoUser | undefined>
  getUserInfo(): Promise<TaobaoUser | undefined>
  logout(): Promise<boolean>
  /** Opens an item or promotion page. `code` 999: the user placed the order `ordercode`. */
  showTaokeItemByUrl(page: {
    url: string
    isvcode: string
    opentype: string
  }): Promise<{ code: number; ordercode?: string }>
}

export interface TaobaoUser {
  userNick: string
  avatarUrl: string
  openId: string
  /** Proves to the server that this user agreed. */
  accessToken: string
}

/** One-tap login with the number of the SIM card. The two systems speak different dialects (see the login page). */
export interface Carrier {
  init(appId: string): Promise<{ code: number }>
  /** `code` 1022: a number is ready to be shown. */
  prefetch(): Promise<{ code: number }>
  /** The carrier's own page: the user agrees (`token`), goes back or chooses another way. */
  open(options: {
    otherWays?: { id: string; text: string }[]
  }): Promise<
    | { outcome: 'token'; token: string }
    | { outcome: 'back' }
    | { outcome: 'other'; id: string }
    | { outcome: 'failed'; code: number }
  >
  close(): void
}

/** Messages come as news. */
export interface Push {
  /** Starts receiving. By its tags a phone is reached together with others, such as all of one system. */
  init(options: { tags: string[] }): void
  setAlias(alias: string): Promise<boolean>
  deleteAlias(): Promise<boolean>
}

export interface PushMessage {
  title: string
  content: string
  /** The custom data of the message, as the server sent it. */
  extra: Record<string, unknown>
}

export interface Adverts {
  /** Resolves when the splash is gone. Style "1" has the app's name below it. */
  splash(options: { style: string; onShow?: () => void }): Promise<{ shown: boolean }>
  /** Resolves when the video is closed; `rewarded` after it was seen to its end. There may be none to show. */
  rewardVideo(options: { placement: string }): Promise<{ shown: boolean; rewarded: boolean }>
  /** Loads an advert of that size in pixels, to stand in a page. Its id comes, or nothing when there is none. */
  loadNative(options: { placement: string; width: number; height: number }): Promise<string | undefined>
  showNative(id: string, into: HTMLElement): void
  closeNative(id: string): void
}

/** All places are in the coordinates of the map service (BD-09). */
export interface Maps {
  /** Fills an element of the page with a map; nothing comes when it doesn't open. */
  open(into: HTMLElement, view: { lon: number; lat: number; zoom: number }): Promise<MapView | undefined>
}

export interface MapView {
  /** From 4 for the country to 19 for a house. */
  zoomTo(zoom: number): void
  /** Marks where the user is, if that can be found out, and moves with `follow` until that and all markers are in sight. */
  showUser(options?: { follow?: boolean }): Promise<void>
  /** A marker of the same id gives way. The picture's lower edge stands on the place. */
  mark(marker: { id: number; lon: number; lat: number; picture: string }): void
}

export interface Chat {
  init(appKey: string): Promise<boolean>
  setTitleColor(color: string): void
  /** Each customer has a conversation of their own. */
  show(options: { agentId: string; rule: 'none' | 'always'; customer: string }): void
}

/** `progress` is in per cent, for one package of `total`: first it is prepared (0), then loaded (1) and unpacked (2). */
export interface UpdateReport {
  state: 0 | 1 | 2
  total: number
  /** Counted from 1. */
  current: number
  progress: number
}

export interface Updates {
  /** Hot-update packages that wait. Their signatures have been verified. */
  check(): Promise<{ packages: { extra: string; version: string }[] }>
  /** Installs them; the next start runs them. False when that failed, or nobody answered and nothing was reported. */
  start(onReport?: (report: UpdateReport) => void): Promise<boolean>
}

export interface ObjectStorage {
  upload(options: {
    /** Short-lived credentials that the server gave for this upload. */
    credentials: string
    bucket: string
    key: string
    path: string
    onProgress?: (current: number, total: number) => void
    /** Ends it early. */
    signal?: AbortSignal
  }): Promise<{ ok: boolean; url: string }>
}

/** Groups in which phones talk to each other. An answer tells whether it was done. What others say comes as news. */
export interface Messenger {
  init(appId: string): Promise<boolean>
  /** Who is logged in on this phone; empty when nobody is. */
  user(): string
  /** The signature comes from the operator's server. */
  login(user: string, signature: string): Promise<boolean>
  join(group: string): Promise<boolean>
  leave(group: string): Promise<boolean>
  /** Reaches everybody else in the group. */
  send(group: string, text: string): Promise<boolean>
}

export interface LivePlayer {
  /**
   * Fills an element of the page with a stream, or with a film that goes round. It stops with the page, if not before.
   * `onError`: nothing comes any more. As soon as there is something to see again, it plays on.
   */
  open(into: HTMLElement, stream: { address: string; onError: () => void }): { stop(): void }
}

/**
 * The picture gets to the server, or the line is lost and laid anew. At the end another phone has the room, or the address
 * isn't good any more.
 */
export type PushState = 'sent' | 'lost' | 'replaced' | 'refused'

/** Sends what the camera sees to a live room. There is one camera, so whoever calls speaks of the same picture. */
export interface LivePusher {
  /** Fills an element of the page with the camera's picture. It ends with the page. */
  open(into: HTMLElement): void
  /** It tells whether the picture gets to the server, and at last why that takes nothing more of it. */
  start(address: string, onState: (state: PushState) => void): void
  stop(): void
  /** Sees, hears and sends nothing for as long as it rests. */
  rest(on: boolean): void
  switchCamera(): void
  setMirror(on: boolean, where: 'preview' | 'stream'): void
  setFlash(on: boolean): void
  setMute(on: boolean): void
  setBeauty(values: Beauty): void
}

/** Each from 0 to 100. */
export interface Beauty {
  whitening: number
  smoothing: number
  ruddiness: number
  faceSlimming: number
  faceShortening: number
  cheekBlush: number
  eyeEnlarging: number
}
