import { engine, on } from '@/engine/page'

/** Two presses of the back key within a second leave the app: before it has started there is nowhere to go back to. */
export function leaveByDoubleBack() {
  let firstPress = -Infinity
  on('keyback', () => {
    if (performance.now() - firstPress < 1000) return engine.closeApp()
    firstPress = performance.now()
    engine.toast({ msg: `再按一次退出${engine.device.facts.appName}`, duration: 1000, location: 'bottom' })
  })
}
