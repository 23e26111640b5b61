import { engine, H, on, storage } from '@/engine/page'

const pressTime = 1000

/** Where there is no window to go back to, two presses of the back key within a second leave the app. */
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

/** A frame says that the back key closes it before anything below it. */
export const pelDosetKeybackFrameVux = (name: string) => on('keyback', () => H.closeFrame(name))
