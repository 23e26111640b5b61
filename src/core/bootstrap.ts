import { isOn } from './globals'
import { callExposed, engine, expose, frameName, on, storage } from '@/engine/page'
import { pelDotaobaokeysVux } from './clipboard'
import { watchTaps } from './request'

export * from './back-key'
export * from './permissions'

/**
 * Turns a page dark with the system, for the store's reviewers on iOS: the page is inverted, and its pictures and videos
 * once more, so that they look as they are.
 */
export function pelDonightModeVux() {
  if (!isOn(storage.get('isIosShen')) || engine.device.facts.systemType !== 'ios') return
  const style = document.createElement('style')
  // The device panel's dark mode is none of the browser's.
  const whileDark = engine.device.facts.darkMode ? 'all' : '(prefers-color-scheme: dark)'
  style.textContent = `@media ${whileDark} {
    html, img, video { filter: invert(100%) hue-rotate(180deg); }
    ${frameName ? '' : 'html { background: var(--ground); }'}
  }`
  document.head.append(style)
}

/** What runs in every page: called once when the page is drawn. */
export function startPageServices() {
  expose({ pelDotaobaokeysVux })
  watchTaps()
  pelDonightModeVux()
  callExposed('pelDoflexibleVux', engine.device.facts.winWidth)
  callExposed('pelDoonloadVux')
  on('viewappear', () => callExposed('pelDoviewappearEventListenerVux'))
}
