import { createDevice, type PhoneDevice } from '../device'
import { isRealPhone } from '../device/real-phone'
import { loadSettings, type Settings } from '../device/settings'
import { createPartners, type PhonePartners } from '../partners'
import { createChrome, type Chrome } from './chrome'

/** What every service of the phone stands on. */
export interface Ground {
  chrome: Chrome
  settings: Settings
  /** Where the back office and the partners answer; ends in "/". */
  siteUrl: string
  /** Reaches every open page; true when somebody listened. */
  emit(event: string, payload?: unknown): boolean
  online(): boolean
}

export interface World extends Ground {
  device: PhoneDevice
  partners: PhonePartners
}

/** Everything around the pages, ready for the first of them: files are loaded, settings are as they were left. */
export async function createWorld(screen: HTMLElement, emit: Ground['emit']): Promise<World> {
  const settings = loadSettings()
  const ground: Ground = {
    chrome: createChrome(screen, settings),
    settings,
    siteUrl: new URL('.', document.baseURI).href,
    emit,
    // On a computer the app may well come from that same computer, which needs no network for it.
    online: () => settings.connection !== 'none' && (navigator.onLine || !isRealPhone()),
  }
  const device = await createDevice(ground)
  return { ...ground, device, partners: createPartners(ground, device) }
}
