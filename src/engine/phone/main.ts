/** The entry of the phone's document. */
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

// Safari zooms in on each field with small letters, unless this is set. Users can still zoom by hand.
if (CSS.supports('-webkit-touch-callout', 'none'))
  document.querySelector<HTMLMetaElement>('meta[name=viewport]')!.content += ', maximum-scale=1'

/** Loads the document of all pages. The app can't show anything without it, so it tries until it succeeds. */
async function fetchDocument(): Promise<string> {
  const response = await fetch('page.html').catch(() => undefined)
  if (response?.ok) return response.text()
  await new Promise((done) => setTimeout(done, 1000))
  return fetchDocument()
}

/** Runs at the same time as `createWorld`, so that the first pages load while the phone reads its files. */
const openDocuments = async () => new Documents(screen, await fetchDocument(), [manifest.entry, manifest.home])

const [documents, world] = await Promise.all([
  openDocuments(),
  createWorld(screen, (event, payload): boolean => phone.emit(event, payload)),
])

const phone = new Phone(screen, world, { name: 'root', page: manifest.entry, animation: 'none' }, documents)

const controls = {
  back: () => phone.back(),
  leave: () => phone.toBackground(),
  comeBack: () => phone.comeBack(),
  shake: () => phone.emit('shake'),
  refresh: () => phone.tellAppeared(),
  restart: () => phone.start(),
  preview: () => void phone.openWindow({ ...manifest.preview, reload: true }),
  reset: async () => {
    localStorage.clear()
    await Promise.all((await indexedDB.databases()).map(({ name }) => name && indexedDB.deleteDatabase(name)))
    location.reload()
  },
}

/** The device panel needs a wide screen. */
const wideScreen = matchMedia('(min-width: 900px)')
function showPanel() {
  if (!wideScreen.matches) return
  wideScreen.removeEventListener('change', showPanel)
  mountPanel(desk, controls, world)
}
wideScreen.addEventListener('change', showPanel)
// Another tab or app is in front. On the phone's home screen the app is in the background already.
document.addEventListener('visibilitychange', () => {
  if (!world.chrome.isAtHome) phone.emit(document.hidden ? 'pause' : 'resume')
})
addEventListener('keydown', (event) => event.key === 'Escape' && controls.back())
watchShaking(controls.shake)

const reconnect = () => void (world.online() && phone.reconnect())
watch(() => world.settings.connection, reconnect)
addEventListener('online', reconnect)

/** For journeys and the browser's console. */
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
showPanel()
