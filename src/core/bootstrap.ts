import { isOn } from './globals'
import { callExposed, engine, expose, frameName, on, storage } from '@/engine/page'
import { pelDotaobaokeysVux } from './clipboard'
import { watchPictures } from './lost-pictures'
import { allowLoginAfterTap } from './request'

export * from './back-key'
export * from './permissions'

/**
 * In dark mode, inverts the colours of the page, and those of pictures and videos a second time, so that they look as
 * usual. Only while the store reviews the iOS app.
 */
export function pelDonightModeVux() {
  if (!isOn(storage.get('isIosShen')) || engine.device.facts.systemType !== 'ios') return
  const style = document.createElement('style')
  // The browser doesn't know of the dark mode that is set in the device panel.
  const whileDark = engine.device.facts.darkMode ? 'all' : '(prefers-color-scheme: dark)'
  style.textContent = `@media ${whileDark} {
    html, img, video { filter: invert(100%) hue-rotate(180deg); }
    ${frameName ? '' : 'html { background: var(--ground); }'}
  }`
  document.head.append(style)
}

/** Starts what every page needs. Called once, when the page is drawn. */
export function startPageServices() {
  expose({ pelDotaobaokeysVux })
  allowLoginAfterTap()
  watchPictures()
  pelDonightModeVux()
  callExposed('pelDoflexibleVux', engine.device.facts.winWidth)
  callExposed('pelDoonloadVux')
  on('viewappear', () => callExposed('pelDoviewappearEventListenerVux'))
}
