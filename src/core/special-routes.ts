import { H, storage } from '@/engine/page'
import { askFully } from './ask'
import { pelDomaster_serviesVux } from './chat'
import { pelDoisNullVux } from './format'
import { stored } from './globals'
import { goLive } from './going-live'
import { openPage } from './open'
import type { RouteRecord } from './router'
import { pelDoopenqVux } from './scan'
import { pelDoisLoginOpenVux } from './session'
import { setting } from './settings'

const forUser = (run: () => void) => void pelDoisLoginOpenVux().then((isUser) => isUser && run())

async function openMerchantApplication() {
  const reply = await askFully<{ contract?: string } | null>('mall_tenants/merchants', {}, 'POST')
  if (!reply) return
  if (reply.code === 1) openPage('mall-user/shopIntStatus')
  // Users without an application get the contract to read. Any other refusal has another reason.
  else if (reply.data?.contract !== undefined) openPage('mall-user/merchants-enter')
  else H.toast(reply.msg)
}

/** For users without a shop: opens the application, or its state. */
function applyInstead() {
  H.toast('您还没有成为商家')
  void openMerchantApplication()
}

/** Closes all other windows, and shows the home page. */
export function showHome() {
  H.closeToWin('root')
  H.execScript('root', '', 'pelDofootbtnVux', 0)
}

/** Closes all other windows, and shows the personal centre. */
export function showPersonalCentre() {
  H.closeToWin('root')
  H.execScript('root', '', 'pelDofootbtnVux', storage.get('userFrameIndex'))
}

const openRanking = (type: string) => openPage('special/hotsale-new-win', { type })

/** Whether the user may run a small shop. If not, a toast says why. */
export function requireSmallShop(): boolean {
  const { shop_suo, level } = setting().xiaodian ?? {}
  const isOpen = !pelDoisNullVux(shop_suo)
  const hasLevel = Number(stored('agentLevel')) >= Number(level || 0)
  if (!isOpen) H.toast('小店功能暂未开启')
  else if (!hasLevel) H.toast('当前等级没有权限,请升级')
  return isOpen && hasLevel
}

/**
 * Links that don't just open the page of their name. Each function returns the link to follow instead, or `undefined`
 * if nothing is left to do.
 */
export const specialRoutes = new Map<string, (route: RouteRecord) => RouteRecord | void>([
  // Short names for pages
  ['search', (route) => ({ ...route, url: 'goods/search' })],
  ['tongzhi', (route) => ({ ...route, url: 'user/push-log-win', islogin: 1 })],
  ['index/url', (route) => ({ ...route, islogin: 1 })],
  ['special/custom', (route) => (route.pageParam?.url ? { ...route, url: 'index/url', islogin: 1 } : route)],
  // Pages with conditions
  ['my-store/mystore-index', (route) => (requireSmallShop() ? route : undefined)],
  ['mall-user/merchant-home', (route) => (stored('shopId') ? route : forUser(applyInstead))],
  ['user/earnings-statement', (route) => (stored('agentLevel') ? route : H.toast('您的等级暂无权限'))],
  // Links that do something else
  ['index/index', (route) => (route.name === 'home' ? showHome() : route)],
  ['special/hotsale-win', (route) => (route.name === 'hotsale' ? openRanking('hotsale') : route)],
  ['special/hotsale2', (route) => (route.name === 'hotsale2' ? openRanking('hotsale2') : route)],
  ['mall-user/merchants-enter', () => forUser(openMerchantApplication)],
  ['videolive/videolive-mycenter', () => void goLive()],
  ['meiQia', () => void pelDomaster_serviesVux()],
  ['openq', () => void pelDoopenqVux()],
  ['close', () => H.closeWin()],
])
