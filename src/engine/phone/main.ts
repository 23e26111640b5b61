/** The entry of the phone's own document. */
import { watch } from 'vue'
import manifest from '../../../config/manifest.json'
import { mountPanel } from './panel'
import { Phone } from './phone'
import { createWorld } from './world'
import './phone.css'

const desk = document.querySelector<HTMLElement>('#phone')!
const screen = document.createElement('div')
screen.className = 'screen'
desk.append(screen)

const [pageDocument, world] = await Promise.all([
  fetch('page.html').then((reply) => reply.text()),
  createWorld(screen, (event, payload) => phone.tellAll(event, payload)),
])

const phone = new Phone(screen, world, { name: 'root', page: manifest.entry, animation: 'none' }, pageDocument)

const controls = {
  back: () => phone.back(),
  leave: () => phone.leave(),
  comeBack: () => phone.comeBack(),
  shake: () => phone.tellAll('shake'),
  restart: () => phone.start(),
  preview: () => void phone.openWindow({ ...manifest.preview, reload: true }),
  reset: async () => {
    localStorage.clear()
    await Promise.all((await indexedDB.databases()).map(({ name }) => name && indexedDB.deleteDatabase(name)))
    location.reload()
  },
}

mountPanel(desk, controls, world)
// Whoever looks at another tab or app has left this one, unless they had before.
document.addEventListener('visibilitychange', () => {
  if (!world.chrome.isAtHome) phone.tellAll(document.hidden ? 'pause' : 'resume')
})
addEventListener('keydown', (event) => event.key === 'Escape' && controls.back())

const connect = () => void (world.online() && phone.connect())
watch(() => world.settings.connection, connect)
addEventListener('online', connect)

/** What the device panel, the journeys and a curious developer can reach. */
Object.assign(window, {
  phone: {
    ...controls,
    settings: world.settings,
    failures: phone.failures,
    windows: () => phone.stack.map((window) => window.name),
    open: phone.openWindow.bind(phone),
  },
})

phone.start()
