import {
  hasConsent,
  isInFront,
  pelDoajaxRequestVux,
  pelDoajpushInitVux,
  pelDogetClipBoardVux,
  pelDohasPermission_drelin,
  pelDologinOutVux,
  pelDoreqPermissionVux,
  pelDotaobaokeysVux,
  queueClipboardPopups,
  refreshUser,
  shanYanInit,
  uid,
} from '@/core'
import { engine, H, on, storage } from '@/engine/page'
import { pelDohomeintVux, type LayerQueue } from './start-popups'

async function startTaobao() {
  const isOffline = engine.device.facts.connectionType === 'none'
  if (isOffline || (await engine.partners.taobao.init())) return
  H.toast('百川初始化失败', 'middle', 3000)
}

function askForPermission() {
  const name = engine.device.facts.systemType === 'android' ? 'storage' : 'tracking'
  if (!pelDohasPermission_drelin(name)[0]?.granted) void pelDoreqPermissionVux(name)
}

/**
 * Starts the popups, partners and pushes after the home page of the main window was drawn. Partners, pushes and the
 * clipboard wait until the user has agreed to the privacy policy.
 */
export async function followUp(queue: LayerQueue, settings: Promise<unknown>, isFirstLoad: boolean) {
  queueClipboardPopups(queue.add)
  if (isFirstLoad) void pelDohomeintVux(queue, settings)
  else queue.open()
  await whenConsented()
  void shanYanInit()
  pelDoajpushInitVux()
  void startTaobao()
  askForPermission()
  pelDogetClipBoardVux()
  void pelDotaobaokeysVux()
}

/** Resolves when the user has agreed to the privacy policy and the home page is in front. */
const whenConsented = () =>
  new Promise<void>((resolve) => {
    const isDone = () => hasConsent() && isInFront()
    if (isDone()) return resolve()
    const stop = on('viewappear', () => {
      if (!isDone()) return
      stop()
      resolve()
    })
  })

/** Loads the user again. Without a session all data of the user is removed. */
export async function pelDogetUserInfoSuccessVux() {
  if (uid() && storage.get('token')) await refreshUser()
  else pelDologinOutVux(false)
}

export function pelDogetuserTriggerVux() {
  if (uid()) void pelDoajaxRequestVux('user/userTrigger', 'POST')
}
