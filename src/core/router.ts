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
import { requireVipcard } from './vipcard'

/** A link to a page, as page designs, pushes and banners contain it. */
export interface RouteRecord {
  /** A route as `folder/page`, or one of the special names in `specialRoutes`. */
  url?: string
  /** The name of the window or frame. */
  name?: string
  title?: string
  /** `win`, `frame`, `baichuan` (a page of Taobao) or `wechat` (a mini program). Any other type opens nothing. */
  openType?: string
  pageParam?: Plain
  /** The link needs a login. */
  islogin?: Value | boolean
  /** The agent type and level that the user needs, such as "2|1". */
  power?: Value
  /** The grade that the user needs, if users have grades. */
  newgrade?: Value
  rect?: Rect
  bgColor?: string
  reload?: boolean
  bounces?: boolean
  animateDirection?: string | null
  /** For mini programs: `wechat` or `wechatmall`. */
  terminalType?: string
  /** The id of the mini program, if it isn't that of the app's settings. */
  original_id?: string
  miniProgramType?: string
  apiKey?: string
}

const repeatTime = 1000

/** The last link that was followed. The same link within a second is a double tap and does nothing. */
let last = { record: '', at: -Infinity }

/** A user who has returned may follow the same link again at once. */
on('viewappear', () => (last.record = ''))

/**
 * Opens what a link leads to. With the type "custom" the link is an encoded text. The returned promise settles when the
 * page has been opened or refused: await it before the calling page closes, as the session may have to be checked
 * first.
 */
export function pelDorouteVux(route: RouteRecord | string, type?: 'custom'): unknown {
  const link: RouteRecord = type === 'custom' ? JSON.parse(decodeURIComponent(route as string)) : route
  const record = JSON.stringify(link)
  const now = performance.now()
  if (record === last.record && now - last.at < repeatTime) return
  if (link.name === 'TaskCenter') return pelDotaskRouteVux()
  last = { record, at: now }

  const special = specialRoutes.get(link.url ?? '')
  const target = special ? special(link) : link
  if (!target) return
  if (pelDoisNullVux(target.islogin)) return open(target)
  return pelDoisLoginOpenVux().then((isUser) => isUser && requireRights(target) && open(target))
}

/** Follows a link of a page design. Does nothing if the link is empty. */
export function follow(route: RouteRecord | '' | undefined) {
  if (!pelDoisNullVux(route)) pelDorouteVux(route!)
}

/** Whether the user may follow this link. If not, a toast says why. */
function requireRights(route: RouteRecord): boolean {
  const hasLevel = pelDopowerStatusVux(requiredLevel(route))
  const lacksPhone = route.url === 'activity/win-tuanyou' && !stored('mobile')
  if (!hasLevel) H.toast('您的等级暂无权限')
  else if (lacksPhone) H.toast('您未绑定手机号')
  return hasLevel && !lacksPhone
}

type Target = RouteRecord & { name: string; url: string; pageParam: Plain }

function open(route: RouteRecord): unknown {
  // Without parameters the server sends an empty list instead of a record.
  const pageParam = Array.isArray(route.pageParam) ? {} : (route.pageParam ?? {})
  const target = { ...route, name: route.name ?? '', url: route.url ?? '', pageParam }
  if (pageParam.urlType === '365zozediv' && !requireVipcard()) return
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

/** Opens the short videos. Sideways drags have a meaning there, so they don't close the window. */
const openShortVideos = ({ url, pageParam }: Target) =>
  openNamed(url, pageParam, { background: '#f5f5f5', swipeBack: false })

async function openTaobao({ pageParam }: Target) {
  const link = (await pelDoisLoginOpenVux()) && (await pelDosetUrlRidVux(String(pageParam.url ?? '')))
  if (link) await CiteBaichuan.showDetailByURL(link)
}

/** The app's own mini programs, and the settings with their ids. */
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
