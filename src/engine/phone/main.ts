/** The entry of the phone's own document. */
import '../substitutes'
import { watch } from 'vue'
import manifest from '../../../config/manifest.json'
import { watchShaking } from '../device/shaking'
import { Documents } from './documents'
import { mountPanel } from './panel'
import { Phone } from './phone'
import { createWorld } from './world'
import './phone.css'

const desk = document.querySelector<HTMLElement>('#phone')!
const screen = document.createElement('div')
screen.className = 'screen'
desk.append(screen)

// Safari enlarges the page at each field whose letters are small, unless it is told so. People can enlarge it all the same.
if (CSS.supports('-webkit-touch-callout', 'none'))
  document.querySelector<HTMLMetaElement>('meta[name=viewport]')!.content += ', maximum-scale=1'

/** What every page is made of. Without it there is nothing to show, so it is asked for until it comes. */
async function fetchDocument(): Promise<string> {
  const response = await fetch('page.html').catch(() => undefined)
  if (response?.ok) return response.text()
  await new Promise((done) => setTimeout(done, 1000))
  return fetchDocument()
}

/** The first pages load while the phone is still looking for its files. */
const openDocuments = async () => new Documents(screen, await fetchDocument(), [manifest.entry, manifest.home])

const [documents, world] = await Promise.all([
  openDocuments(),
  createWorld(screen, (event, payload): boolean => phone.tellAll(event, payload)),
])

const phone = new Phone(screen, world, { name: 'root', page: manifest.entry, animation: 'none' }, documents)

const controls = {
  back: () => phone.back(),
  leave: () => phone.toBackground(),
  comeBack: () => phone.comeBack(),
  shake: () => phone.tellAll('shake'),
  lookAgain: () => phone.lookAgain(),
  restart: () => phone.start(),
  preview: () => void phone.openWindow({ ...manifest.preview, reload: true }),
  reset: async () => {
    localStorage.clear()
    await Promise.all((await indexedDB.databases()).map(({ name }) => name && indexedDB.deleteDatabase(name)))
    location.reload()
  },
}

/** The panel comes where there is room for it beside the phone. */
const room = matchMedia('(min-width: 900px)')
function furnish() {
  if (!room.matches) return
  room.removeEventListener('change', furnish)
  mountPanel(desk, controls, world)
}
room.addEventListener('change', furnish)
// Whoever looks at another tab or app has left this one, unless they had before.
document.addEventListener('visibilitychange', () => {
  if (!world.chrome.isAtHome) phone.tellAll(document.hidden ? 'pause' : 'resume')
})
addEventListener('keydown', (event) => event.key === 'Escape' && controls.back())
watchShaking(controls.shake)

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
furnish()
