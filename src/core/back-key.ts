import { engine, H, on, storage } from '@/engine/page'

const pressTime = 1000

/** For the main window: pressing the back key twice within a second closes the app. */
export function pelDokeybackListenerVux() {
  let firstPress = -Infinity
  on('keyback', () => {
    if (performance.now() - firstPress < pressTime) {
      storage.remove('connectionType')
      return engine.closeApp()
    }
    firstPress = performance.now()
    H.toast(`再按一次退出${engine.device.facts.appName}`, 'bottom', pressTime)
  })
}

/** The back key closes this frame first, before anything below it. */
export const pelDosetKeybackFrameVux = (name: string) => on('keyback', () => H.closeFrame(name))
