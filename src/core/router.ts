import { engine, H, on, type Plain, type Rect } from '@/engine/page'
import { pelDoisNullVux } from './format'
import { stored, type Value } from './globals'
import { pelDopowerStatusVux, requiredLevel } from './level'
import { pelDosetUrlRidVux } from './links'
import { openNamed } from './open'
import { pelDoisLoginOpenVux } from './session'
import { setting } from './settings'
import { specialRoutes } from './special-routes'
import { CiteBaichuan } from './taobao'
import { pelDotaskRouteVux } from './tasks'
import { hasVipcard } from './vipcard'

/** A wish to go somewhere, as page designs, pushes, banners and pages have it. */
export interface RouteRecord {
  /** A page as `folder/page`, or a special name. */
  url?: string
  /** The window or frame that opens. */
  name?: string
  title?: string
  /** `win`, `frame`, `baichuan` (a Taobao page) or `wechat` (a mini program); others open nothing. */
  openType?: string
  pageParam?: Plain
  /** Asks for a user, and for the level that `power` or `newgrade` tells. */
  islogin?: Value | boolean
  power?: Value
  newgrade?: Value
  rect?: Rect
  bgColor?: string
  reload?: boolean
  bounces?: boolean
  animateDirection?: string | null
  /** Of a mini program: `wechat` or `wechatmall`, and its id where it isn't the app's own. */
  terminalType?: string
  original_id?: string
  miniProgramType?: string
  apiKey?: string
}

const repeatTime = 1000

/** The last route of this page: a tap that arrives twice is followed once. */
let last = { record: '', at: -Infinity }

/** Whoever has come back wants to go there again. */
on('viewappear', () => (last.record = ''))

/**
 * Follows a route. Type "custom" marks one that comes as an encoded text. Who is about to close, and could open nothing any
 * more, awaits what comes back: the login may have to be confirmed first.
 */
export function pelDorouteVux(route: RouteRecord | string, type?: 'custom'): unknown {
  const wish: RouteRecord = type === 'custom' ? JSON.parse(decodeURIComponent(route as string)) : route
  const record = JSON.stringify(wish)
  const now = performance.now()
  if (record === last.record && now - last.at < repeatTime) return
  if (wish.name === 'TaskCenter') return pelDotaskRouteVux()
  last = { record, at: now }

  const special = specialRoutes.get(wish.url ?? '')
  const target = special ? special(wish) : wish
  if (!target) return
  if (pelDoisNullVux(target.islogin)) return open(target)
  return pelDoisLoginOpenVux().then((isUser) => isUser && mayFollow(target) && open(target))
}

/** Follows the route of a page design, in which many things lead nowhere. */
export function follow(route: RouteRecord | '' | undefined) {
  if (!pelDoisNullVux(route)) pelDorouteVux(route!)
}

/** Whether the user who is logged in may go there; a refusal tells why. */
function mayFollow(route: RouteRecord): boolean {
  const hasLevel = pelDopowerStatusVux(requiredLevel(route))
  const lacksPhone = route.url === 'activity/win-tuanyou' && !stored('mobile')
  if (!hasLevel) H.toast('您的等级暂无权限')
  else if (lacksPhone) H.toast('您未绑定手机号')
  return hasLevel && !lacksPhone
}

type Target = RouteRecord & { name: string; url: string; pageParam: Plain }

function open(route: RouteRecord): unknown {
  // The server writes an empty list where there are no parameters.
  const pageParam = Array.isArray(route.pageParam) ? {} : (route.pageParam ?? {})
  const target = { ...route, name: route.name ?? '', url: route.url ?? '', pageParam }
  if (pageParam.urlType === '365zozediv' && !hasVipcard()) return
  if (target.url === 'special/dou-detail') return openShortVideos(target)
  return openers.get(route.openType ?? '')?.(target)
}

const openers = new Map<string, (target: Target) => unknown>([
  ['win', openWindow],
  ['frame', openFrame],
  ['baichuan', openTaobao],
  ['wechat', openMiniProgram],
])

function openWindow({
  name,
  url,
  pageParam,
  bgColor: background,
  animateDirection: animation,
  bounces,
  reload,
}: Target) {
  openNamed(url, pageParam, { name, background, animation, bounces, reload })
}

function openFrame({ name, url, rect, pageParam, bgColor: background, bounces, reload }: Target) {
  openNamed(url, pageParam, { name, rect: rect ?? {}, background, bounces, reload })
}

/** The short videos turn sideways drags into something of their own. */
const openShortVideos = ({ url, pageParam }: Target) =>
  openNamed(url, pageParam, { background: '#f5f5f5', swipeBack: false })

async function openTaobao({ pageParam }: Target) {
  const link = (await pelDoisLoginOpenVux()) && (await pelDosetUrlRidVux(String(pageParam.url ?? '')))
  if (link) await CiteBaichuan.showDetailByURL(link)
}

/** The app's own mini programs, and the setting that holds the id of each. */
const miniPrograms = new Map<string | undefined, 'original_id' | 'mall_original_id'>([
  ['wechat', 'original_id'],
  ['wechatmall', 'mall_original_id'],
])

function openMiniProgram({
  url,
  pageParam,
  terminalType,
  original_id,
  miniProgramType = 'release',
  apiKey = '',
}: Target) {
  const own = miniPrograms.get(terminalType)
  const userName = (own && (original_id || setting()[own])) ?? ''
  const param = pelDoisNullVux(pageParam) ? '' : `?param=${JSON.stringify(pageParam)}`
  const path = decodeURIComponent(url) + param
  void engine.partners.wechat.openMiniProgram({ apiKey, miniProgramType, userName, path })
}
