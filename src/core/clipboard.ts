import { engine, frameName, H, on, storage, type Plain } from '@/engine/page'
import { pelDogoodsdetailsVux, platforms } from './goods'
import { isOn } from './globals'
import { pelDoajaxRequestVux } from './request'
import { pelDorouteVux, type RouteRecord } from './router'
import { setting } from './settings'
import { toast } from './toast'

/** The server's reply about a text that was copied in another app. */
interface ClipboardMatch extends Plain {
  /** 1: ask the user in a popup first. */
  couponOpenType: string | number
  content: string
  pic_url: string
  goodsId: string
  shop_type: string
}

/**
 * A text, or a promise of it. iPhones only allow copying that begins during the tap, so the promise is handed over at
 * once. If it resolves to `undefined`, a message has already told the user why.
 */
export type Copied = string | Promise<string | undefined>

/**
 * Copies a text, and remembers that the app did it: `pelDotaobaokeysVux` ignores such texts. It also remembers this if the
 * page closes at once, as popups do.
 */
export async function pelDosetClipBoardVux(value?: Copied | null): Promise<boolean> {
  const text = value ?? ''
  const isSet = await engine.finish(engine.device.clipboard.set(text))
  if (isSet) storage.set('lastClipBoardSet', await text)
  return isSet
}

/** The user was asked about this copied text or has used it: `pelDotaobaokeysVux` ignores it from now on. */
export const ignoreCopied = (text: string) => storage.set('lastClipBoardSet', text)

/** Copies a text and tells the user. `msg` says what was copied. */
export async function pelDocopyVux(content: Copied, msg = '', isToast?: unknown): Promise<boolean> {
  // An empty text isn't copied: it would only delete what the user copied before.
  const isSet = Boolean(content) && (await pelDosetClipBoardVux(content))
  if (typeof content !== 'string' && !(await content)) return false
  const text = `复制${msg}${isSet ? '成功' : '失败'}`
  if (isToast) toast[isSet ? 'success' : 'fail'](text, 1000)
  else H.toast(text)
  return isSet
}

/** In these windows users paste what they have copied: the clipboard isn't checked. */
const quietWindows = ['zhuan-lian', 'order-back']

/** Whenever the app returns to the front, has the page in front check the clipboard. Called once, by the home page. */
export function pelDogetClipBoardVux() {
  on('resume', () => {
    const target = engine.windowNames().at(-1)!
    if (quietWindows.includes(target)) return
    H.execScript(target, target === 'root' ? 'home' : '', 'pelDotaobaokeysVux')
  })
}

/** Words, numbers, codes and messages with verification codes: users don't copy these to find goods. */
const isPlain = (text: string) => /^[\w|[\]\\^`-]*$|验证码/.test(text.trim())

const popups = ['layer-taobaokeys', 'layer-search'] as const

/** Opens the popup for a copied text, and closes the one for an earlier text. */
let open = (route: RouteRecord) => {
  for (const name of popups) if (name !== route.name) H.closeFrame(name)
  pelDorouteVux(route)
}

/** The home page opens these popups one after the other, together with its own. */
export const queueClipboardPopups = (add: typeof open) => void (open = add)

/** Checks the clipboard, and opens the popup over this page. */
export async function pelDotaobaokeysVux() {
  const text = await engine.device.clipboard.get()
  if (isPlain(text) || text === storage.get('lastClipBoardSet')) return
  const reply = await pelDoajaxRequestVux<ClipboardMatch>('taokouling/index', 'GET', {
    content: encodeURIComponent(text),
  })
  if (!reply) return
  if (Number(reply.code) !== 1) {
    if (isOn(setting().base?.searchLayer))
      open(popup('layer-search', 'layer/coupons-search', { title: text, copied: text }))
    return
  }
  const match = reply.data
  if (!isOn(match.couponOpenType)) {
    void pelDosetClipBoardVux('')
    return pelDogoodsdetailsVux(platforms[match.shop_type]?.type ?? 'tb', { ...match, task: 'search' }, match.goodsId)
  }
  const { content, pic_url, ...rest } = match
  open({
    ...popup('layer-taobaokeys', 'layer/tao-bao-keys', { ...rest, title: content, img: pic_url, copied: text }),
    title: '淘口令弹窗',
  })
}

const popup = (name: (typeof popups)[number], url: string, pageParam: Plain): RouteRecord => ({
  url,
  name,
  openType: 'frame',
  pageParam: { ...pageParam, frameName },
})
