import { engine, frameName, H, on, storage, type Plain } from '@/engine/page'
import { pelDogoodsdetailsVux, platforms } from './goods'
import { isOn } from './globals'
import { pelDoajaxRequestVux } from './request'
import { pelDorouteVux, type RouteRecord } from './router'
import { setting } from './settings'
import { toast } from './toast'

/** What the server makes of a text that was copied in another app. */
interface ClipboardMatch extends Plain {
  /** "1": show the popup first. */
  couponOpenType: string | number
  content: string
  pic_url: string
  goodsId: string
  shop_type: string
}

/**
 * A text, or the call that brings it: iPhones let the app copy only what it has begun to copy within the tap. A call that
 * brings nothing has told why.
 */
export type Copied = string | Promise<string | undefined>

/** Puts a text on the clipboard and remembers it as the app's own, so that the watch leaves it alone. */
export async function pelDosetClipBoardVux(value?: Copied | null): Promise<boolean> {
  const text = value ?? ''
  const isSet = await engine.device.clipboard.set(text)
  if (isSet) storage.set('lastClipBoardSet', await text)
  return isSet
}

/** The user has been asked about a copied text, or has used it: the watch leaves it alone from then on. */
export const settleCopied = (text: string) => storage.set('lastClipBoardSet', text)

/** Copies a text for the user and says so. `msg` names what was copied. */
export async function pelDocopyVux(content: Copied, msg = '', isToast?: unknown): Promise<boolean> {
  // Nothing in its place would only take from the user what was copied before.
  const isSet = Boolean(content) && (await pelDosetClipBoardVux(content))
  if (typeof content !== 'string' && !(await content)) return false
  const text = `复制${msg}${isSet ? '成功' : '失败'}`
  if (isToast) toast[isSet ? 'success' : 'fail'](text, 1000)
  else H.toast(text)
  return isSet
}

/** In these windows people paste what they copied themselves. */
const quietWindows = ['zhuan-lian', 'order-back']

/**
 * Checks the clipboard each time the app returns to the foreground, in the window in front. The home page of the main
 * window does so for all.
 */
export function pelDogetClipBoardVux() {
  on('resume', () => {
    const target = engine.windowNames().at(-1)!
    if (quietWindows.includes(target)) return
    H.execScript(target, target === 'root' ? 'home' : '', 'pelDotaobaokeysVux')
  })
}

/** A single word, number or code, or the message that brought one: nobody copies that to look for goods. */
const isPlain = (text: string) => /^[\w|[\]\\^`-]*$|验证码/.test(text.trim())

const popups = ['layer-taobaokeys', 'layer-search'] as const

/** The text that was copied last takes the place of the one before. */
let open = (route: RouteRecord) => {
  for (const name of popups) if (name !== route.name) H.closeFrame(name)
  pelDorouteVux(route)
}

/** On the home page the popups that a check opens wait for their turn. */
export const queueClipboardPopups = (add: typeof open) => void (open = add)

/** One check of the clipboard, in the page in which its popup would open. */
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
