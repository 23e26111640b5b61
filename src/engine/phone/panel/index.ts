import { createApp } from 'vue'
import type { World } from '../world'
import { worldKey, type PhoneKeys } from './context'
import DevicePanel from './DevicePanel.vue'

/** Shows the device panel beside the phone. */
export function mountPanel(into: HTMLElement, phone: PhoneKeys, world: World) {
  const panel = document.createElement('aside')
  panel.className = 'panel surface'
  into.append(panel)
  createApp(DevicePanel, { phone }).provide(worldKey, world).mount(panel)
}
