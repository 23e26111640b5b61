import {
  isInReview,
  isOn,
  oncePerDay,
  pelDoajaxRequestVux,
  pelDoisNullVux,
  setting,
  startLayers,
  wait,
  type RouteRecord,
} from '@/core'
import { engine, storage } from '@/engine/page'

/** The queue of popups in the home frame. */
export interface LayerQueue {
  add(route: RouteRecord): void
  /** Lets popups open: those with these names, or all. Before that they wait. */
  open(names?: readonly string[]): void
  /** Whether all popups may open. */
  readonly isOpen: boolean
}

const popup = (name: (typeof startLayers)[number], url: string, pageParam = {}, title?: string): RouteRecord => ({
  name,
  url,
  title,
  openType: 'frame',
  pageParam,
})

/** The popups for copied text. They open at once, as the user has copied it on purpose. */
const copiedTextPopups = ['layer-taobaokeys', 'layer-search']

/**
 * Adds the popups after the home page was drawn. `settings` resolves when the operator's settings are loaded. After the
 * very first start only the popups for copied text open.
 */
export async function pelDohomeintVux(queue: LayerQueue, settings: Promise<unknown>) {
  // The user sees the page first.
  await wait(2000)
  queue.open(copiedTextPopups)
  const { preferences } = engine.device
  if ((await preferences.get('homeLayerPrefs')) !== 'true') return preferences.set('homeLayerPrefs', 'true')
  pelDoisinformVux(queue)
  // All other popups wait until it is known which ones there are, as they open in a fixed order.
  await Promise.all([pelDocheckUpgradeVux(queue), settings])
  pelDoloadRootLayerVux(queue)
  queue.open()
}

export async function pelDocheckUpgradeVux(queue: LayerQueue) {
  const { appVersion, systemType } = engine.device.facts
  const fields = { version: appVersion, system: systemType }
  const reply = await pelDoajaxRequestVux<{ url: string; content: string; version: string }>(
    'upgrade/index',
    'GET',
    fields,
  )
  if (!reply) return
  if (reply.code === 1) {
    const { url, content, version } = reply.data
    return queue.add(popup('layer-upgrade', 'layer/upgrade', { url, content, version, type: 0 }, '升级更新'))
  }
  const { packages } = await engine.partners.updates.check()
  const notes = packages.at(-1)?.extra
  if (notes === undefined) return storage.remove('upgradeCon')
  if (!notes) return void engine.partners.updates.start()
  storage.set('upgradeCon', notes)
  queue.add(popup('layer-upgrade', 'layer/upgrade', { content: notes, type: 1 }, '升级更新'))
}

export function pelDoloadRootLayerVux(queue: LayerQueue) {
  const { goodsRecommend, recommend_url, goodsRecommendType, goodsAdlayer } = setting().base ?? {}
  if (!isOn(goodsRecommend) || pelDoisNullVux(recommend_url)) return
  const isDue = oncePerDay('goodsTuiTime')
  if (!isDue && isOn(goodsAdlayer)) return
  queue.add(popup('layer-goods-tui', 'layer/goods-recommend', { url: recommend_url, type: goodsRecommendType }))
}

/** Reminds the user on Android once a day that notices are switched off. */
export function pelDoisinformVux(queue: LayerQueue) {
  if (engine.device.facts.systemType !== 'android' || !oncePerDay('pushTime')) return
  if (!engine.device.notices.enabled()) queue.add(popup('layer-open-push', 'layer/open-push'))
}

/**
 * Reminds the user on iOS that notices are switched off. Not in the first run, not before the guide was read, and not
 * while a store reviews the app.
 */
export function remindOfNoticesOnIos(queue: LayerQueue) {
  if (engine.device.facts.systemType !== 'ios' || !queue.isOpen) return
  const isWanted = storage.get('judgeNotificationIos') && !isInReview()
  if (isWanted && oncePerDay('IOSTime') && !engine.device.notices.enabled())
    queue.add(popup('layer-open-push', 'layer/open-push'))
}
