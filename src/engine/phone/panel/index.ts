import { createApp } from 'vue'
import type { World } from '../world'
import { worldKey, type PhoneKeys } from './context'
import DevicePanel from './DevicePanel.vue'

/** Shows the device panel beside the phone. */
export function mountPanel(into: HTMLElement, phone: PhoneKeys, world: World) {
  const place = document.createElement('aside')
  place.className = 'panel surface'
  into.append(place)
  createApp(DevicePanel, { phone }).provide(worldKey, world).mount(place)
}
