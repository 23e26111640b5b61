import { createDevice, type PhoneDevice } from '../device'
import { isRealPhone } from '../device/real-phone'
import { loadSettings, type Settings } from '../device/settings'
import { createPartners, type PhonePartners } from '../partners'
import { createChrome, type Chrome } from './chrome'

/** The things that each service of the device and of the partners needs. */
export interface PhoneContext {
  chrome: Chrome
  settings: Settings
  /** The address of the server; ends in "/". */
  siteUrl: string
  /** Sends an event to all open pages; true if one of them listened. */
  emit(event: string, payload?: unknown): boolean
  online(): boolean
}

export interface World extends PhoneContext {
  device: PhoneDevice
  partners: PhonePartners
}

/** Creates everything around the pages. Files and settings are loaded when it resolves. */
export async function createWorld(screen: HTMLElement, emit: PhoneContext['emit']): Promise<World> {
  const settings = loadSettings()
  const context: PhoneContext = {
    chrome: createChrome(screen, settings),
    settings,
    siteUrl: new URL('.', document.baseURI).href,
    emit,
    // A computer may run the server itself, and then needs no network for it.
    online: () => settings.connection !== 'none' && (navigator.onLine || !isRealPhone()),
  }
  const device = await createDevice(context)
  return { ...context, device, partners: createPartners(context, device) }
}
