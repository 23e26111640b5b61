import manifest from '../../../config/manifest.json'
import type { PhoneContext } from '../phone/world'
import type { DeviceFacts } from './types'

/** A random id of this browser, created when it is first read. */
function deviceId(): string {
  const id = localStorage.getItem('panel:device') ?? crypto.getRandomValues(new BigUint64Array(1))[0].toString(16)
  localStorage.setItem('panel:device', id)
  return id
}

export function createFacts({ chrome, settings, online }: PhoneContext): DeviceFacts {
  return {
    get systemType() {
      return settings.systemType
    },
    get systemVersion() {
      return settings.systemVersion
    },
    get connectionType() {
      return online() ? settings.connection : 'none'
    },
    get carrier() {
      return settings.carrier
    },
    get darkMode() {
      return settings.darkMode
    },
    get appVersion() {
      return settings.appVersion
    },
    appName: manifest.name,
    appId: manifest.appId,
    get deviceId() {
      const needs = settings.systemType === 'ios' ? 'tracking' : 'phone-r'
      return settings.permissions[needs] === 'granted' ? deviceId() : ''
    },
    get winWidth() {
      return chrome.size().width
    },
    get winHeight() {
      return chrome.size().height
    },
    get safeTop() {
      return chrome.size().top
    },
    get safeBottom() {
      return chrome.size().bottom
    },
  }
}
