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
  // Who has made none gets the contract to read. Any other refusal says nothing of applications.
  else if (reply.data?.contract !== undefined) openPage('mall-user/merchants-enter')
  else H.toast(reply.msg)
}

/** Who has no shop can ask for one, or see how far that is. */
function applyInstead() {
  H.toast('您还没有成为商家')
  void openMerchantApplication()
}

/** Closes what lies over the main window, and shows the home page there. */
export function showHome() {
  H.closeToWin('root')
  H.execScript('root', '', 'pelDofootbtnVux', 0)
}

/** The same for the personal centre. */
export function showPersonalCentre() {
  H.closeToWin('root')
  H.execScript('root', '', 'pelDofootbtnVux', storage.get('userFrameIndex'))
}

const openRanking = (type: string) => openPage('special/hotsale-new-win', { type })

/** Whether the user may run a small shop; a refusal tells why. */
export function maySellOn(): boolean {
  const { shop_suo, level } = setting().xiaodian ?? {}
  const isOpen = !pelDoisNullVux(shop_suo)
  const hasLevel = Number(stored('agentLevel')) >= Number(level || 0)
  if (!isOpen) H.toast('小店功能暂未开启')
  else if (!hasLevel) H.toast('当前等级没有权限,请升级')
  return isOpen && hasLevel
}

/** Routes with a meaning of their own: each gives the record to follow, or has done everything itself. */
export const specialRoutes = new Map<string, (route: RouteRecord) => RouteRecord | void>([
  // Names that stand for a page
  ['search', (route) => ({ ...route, url: 'goods/search' })],
  ['tongzhi', (route) => ({ ...route, url: 'user/push-log-win', islogin: 1 })],
  ['index/url', (route) => ({ ...route, islogin: 1 })],
  ['special/custom', (route) => (route.pageParam?.url ? { ...route, url: 'index/url', islogin: 1 } : route)],
  // Pages that aren't for everybody
  ['my-store/mystore-index', (route) => (maySellOn() ? route : undefined)],
  ['mall-user/merchant-home', (route) => (stored('shopId') ? route : forUser(applyInstead))],
  ['user/earnings-statement', (route) => (stored('agentLevel') ? route : H.toast('您的等级暂无权限'))],
  // Something else than opening the page
  ['index/index', (route) => (route.name === 'home' ? showHome() : route)],
  ['special/hotsale-win', (route) => (route.name === 'hotsale' ? openRanking('hotsale') : route)],
  ['special/hotsale2', (route) => (route.name === 'hotsale2' ? openRanking('hotsale2') : route)],
  ['mall-user/merchants-enter', () => forUser(openMerchantApplication)],
  ['videolive/videolive-mycenter', () => void goLive()],
  ['meiQia', () => void pelDomaster_serviesVux()],
  ['openq', () => void pelDoopenqVux()],
  ['close', () => H.closeWin()],
])
