/**
 * The functions of the partners' SDKs that the app uses. The phone plays the partners: on a cashier sheet the user pays or
 * cancels, on a login sheet they agree or refuse. Each promise settles.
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

/** The provider books a payment on the server before the app gets the answer. */
export interface Payment {
  /** Takes the order text that the server has signed. `code` "9000" means paid. */
  alipay(orderInfo: string): Promise<{ code: string }>
  /** `status` true means paid. If it is false, `code` −2 means cancelled, and every other code a failure. */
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
  /** Paths of the app's files, or URLs. */
  pictures?: string[]
  video?: string
  url?: string
  miniProgram?: { userName: string; path: string; webpageUrl?: string; miniProgramType?: string }
}

/** `code` 0 with `ok` false: the other app isn't installed. */
export type ShareResult = { ok: true } | { ok: false; code: number; msg: string }

export interface Wechat {
  installed(): boolean
  /** Asks the user. The code can be exchanged once. */
  auth(): Promise<{ status: true; code: string } | { status: false; code: number }>
  token(code: string): Promise<{ status: true; accessToken: string; openId: string } | { status: false; code: number }>
  userInfo(
    accessToken: string,
    openId: string,
  ): Promise<
    | { status: true; nickname: string; headimgurl: string; sex: number; unionid: string; openid: string }
    | { status: false; code: number }
  >
  share(scene: 'session' | 'timeline', thing: SharedContent): Promise<ShareResult>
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
  /** `undefined` if the user refuses. On iOS the SDK may also return `undefined` at first. */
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
  /** Proves to the server that the user has agreed. */
  accessToken: string
}

/** Login with the number of the SIM card. */
export interface Carrier {
  init(appId: string): Promise<{ code: number }>
  /** `code` 1022: the number is available. */
  prefetch(): Promise<{ code: number }>
  /** Opens the carrier's page. `token`: the user agrees. `other`: they choose another way to log in. */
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

/** Messages arrive as the event `pushmessage`. */
export interface Push {
  /** Starts receiving. The server can send a message to all phones with a tag, such as all iPhones. */
  init(options: { tags: string[] }): void
  setAlias(alias: string): Promise<boolean>
  deleteAlias(): Promise<boolean>
}

export interface PushMessage {
  title: string
  content: string
  extra: Record<string, unknown>
}

export interface Adverts {
  /** Resolves when the advert has closed. Style "1" shows the app's name below it. */
  splash(options: { style: string; onShow?: () => void }): Promise<{ shown: boolean }>
  /**
   * Resolves when the video has closed. `rewarded`: the user has watched it to the end. `shown` is false if there was
   * no advert.
   */
  rewardVideo(options: { placement: string }): Promise<{ shown: boolean; rewarded: boolean }>
  /** Loads an advert of that size in pixels. Returns its id, or `undefined` if there is none. */
  loadNative(options: { placement: string; width: number; height: number }): Promise<string | undefined>
  showNative(id: string, into: HTMLElement): void
  closeNative(id: string): void
}

/** All places are in the coordinates of the map service (BD-09). */
export interface Maps {
  /** Fills an element with a map; `undefined` if it can't be opened. */
  open(into: HTMLElement, view: { lon: number; lat: number; zoom: number }): Promise<MapView | undefined>
}

export interface MapView {
  /** From 4 (the country) to 19 (a house). */
  zoomTo(zoom: number): void
  /** Marks the user's location, if it is known. With `follow` the map then moves until all markers are visible. */
  showUser(options?: { follow?: boolean }): Promise<void>
  /** Replaces the marker of the same id. The lower edge of the picture stands on the place. */
  mark(marker: { id: number; lon: number; lat: number; picture: string }): void
}

export interface Chat {
  init(appKey: string): Promise<boolean>
  setTitleColor(color: string): void
  /** The conversation is kept for each customer. */
  show(options: { agentId: string; rule: 'none' | 'always'; customer: string }): void
}

/** `state`: a package is being prepared (0), downloaded (1) or unpacked (2). `progress` is in per cent. */
export interface UpdateReport {
  state: 0 | 1 | 2
  total: number
  /** Counted from 1. */
  current: number
  progress: number
}

export interface Updates {
  /** The updates that can be installed. Their signatures have been verified. */
  check(): Promise<{ packages: { extra: string; version: string }[] }>
  /** Installs the updates, which run from the next start on. False if it failed. */
  start(onReport?: (report: UpdateReport) => void): Promise<boolean>
}

export interface ObjectStorage {
  upload(options: {
    /** Credentials from the operator's server, for this upload only. */
    credentials: string
    bucket: string
    key: string
    path: string
    onProgress?: (current: number, total: number) => void
    /** Cancels the upload. */
    signal?: AbortSignal
  }): Promise<{ ok: boolean; url: string }>
}

/**
 * Groups in which phones exchange messages. Messages arrive as the event `groupmessage`. The answers say whether a call
 * succeeded.
 */
export interface Messenger {
  init(appId: string): Promise<boolean>
  /** The user who is logged in; empty if there is none. */
  user(): string
  /** The signature comes from the operator's server. */
  login(user: string, signature: string): Promise<boolean>
  join(group: string): Promise<boolean>
  leave(group: string): Promise<boolean>
  /** Sends a text to the other members of the group. */
  send(group: string, text: string): Promise<boolean>
}

export interface LivePlayer {
  /**
   * Fills an element with a stream, or with a film that plays in a loop. It stops when the page closes. `onError` is
   * called whenever no more data arrives; when data arrives again, the stream plays on.
   */
  open(into: HTMLElement, stream: { address: string; onError: () => void }): { stop(): void }
}

/**
 * `sent`: the stream reaches the server. `lost`: the connection is broken, and is being restored. `replaced`: another
 * phone has taken over the room. `refused`: the address is no longer valid.
 */
export type PushState = 'sent' | 'lost' | 'replaced' | 'refused'

/** Sends the camera's picture to a live room. There is only one camera, so all calls are about the same picture. */
export interface LivePusher {
  /** Fills an element with the camera's picture. It ends when the page closes. */
  open(into: HTMLElement): void
  /** `onState` is told whether the stream reaches the server. */
  start(address: string, onState: (state: PushState) => void): void
  stop(): void
  /** Pauses or continues the broadcast. During a pause, camera and microphone are off and nothing is sent. */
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
