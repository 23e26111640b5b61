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

/** The queue belongs to the home frame. */
export interface LayerQueue {
  add(route: RouteRecord): void
  /** Until then popups only gather, all or those that aren't named. */
  open(names?: readonly string[]): void
  /** For all of them. */
  readonly isOpen: boolean
}

const layer = (name: (typeof startLayers)[number], url: string, pageParam = {}, title?: string): RouteRecord => ({
  name,
  url,
  title,
  openType: 'frame',
  pageParam,
})

/** What users have asked for by copying something, which is no greeting and waits for none. */
const searched = ['layer-taobaokeys', 'layer-search']

/**
 * What follows once the home page stands, and what the operator has set is on its way. The very first start of the app
 * greets nobody.
 */
export async function pelDohomeintVux(queue: LayerQueue, settings: Promise<unknown>) {
  // They look at the page first.
  await wait(2000)
  queue.open(searched)
  const { preferences } = engine.device
  if ((await preferences.get('homeLayerPrefs')) !== 'true') return preferences.set('homeLayerPrefs', 'true')
  pelDoisinformVux(queue)
  // Until it is known who greets them, nobody does: popups come in a fixed order.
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
    return queue.add(layer('layer-upgrade', 'layer/upgrade', { url, content, version, type: 0 }, '升级更新'))
  }
  const { packages } = await engine.partners.updates.check()
  const notes = packages.at(-1)?.extra
  if (notes === undefined) return storage.remove('upgradeCon')
  if (!notes) return void engine.partners.updates.start()
  storage.set('upgradeCon', notes)
  queue.add(layer('layer-upgrade', 'layer/upgrade', { content: notes, type: 1 }, '升级更新'))
}

export function pelDoloadRootLayerVux(queue: LayerQueue) {
  const { goodsRecommend, recommend_url, goodsRecommendType, goodsAdlayer } = setting().base ?? {}
  if (!isOn(goodsRecommend) || pelDoisNullVux(recommend_url)) return
  const isDue = oncePerDay('goodsTuiTime')
  if (!isDue && isOn(goodsAdlayer)) return
  queue.add(layer('layer-goods-tui', 'layer/goods-recommend', { url: recommend_url, type: goodsRecommendType }))
}

/** Reminds of notices that are switched off, once a day. On iOS the home frame does so when it is shown again. */
export function pelDoisinformVux(queue: LayerQueue) {
  if (engine.device.facts.systemType !== 'android' || !oncePerDay('pushTime')) return
  if (!engine.device.notices.enabled()) queue.add(layer('layer-open-push', 'layer/open-push'))
}

/** Not in the very first run, not before the guide has been read, and not while a store reviews the app. */
export function remindOfNoticesOnIos(queue: LayerQueue) {
  if (engine.device.facts.systemType !== 'ios' || !queue.isOpen) return
  const isWanted = storage.get('judgeNotificationIos') && !isInReview()
  if (isWanted && oncePerDay('IOSTime') && !engine.device.notices.enabled())
    queue.add(layer('layer-open-push', 'layer/open-push'))
}
