import {
  followUser,
  idle,
  isOn,
  keptDesign,
  mayKeepFiles,
  openPage,
  pelDoajaxRequestVux,
  pelDodivCacheVux,
  pelDoisNullVux,
  pelDokeybackListenerVux,
  pelDonightModeVux,
  pelDorouteVux,
  pelDoshowSplashActivityVux,
  picturePath,
  type PageModule,
} from '@/core'
import { engine, H, storage } from '@/engine/page'

/** Draws the entry page with a design. */
type Render = (design: PageModule[]) => void

/** The time of the last change of each page design, and the app versions that a store is reviewing. */
interface DivUpdateTimes extends Record<string, string | number> {
  android_version: string
  ios_version: string
}

/** Starts the app. The entry page calls this once, in the window `root`. */
export async function pelDoappStartVux(render: Render) {
  followUser()
  if (storage.get('advertPage')) pelDoadvertPageVux(render)
  else openHome(render)
  if (engine.device.facts.connectionType === 'none') return openNoNetwork()

  widgetStorageInt()
  pelDokeybackListenerVux()
  if ((await engine.device.preferences.get('showGuide')) === 'true') return storage.set('isShowGuide', 'true')
  openPage('welcome/index', {}, { name: 'welcome', animation: 'none' })
}

/**
 * Draws the home page. The launch picture disappears after 1.5 seconds at the latest, even if the page is still
 * loading.
 */
function openHome(render: Render) {
  setTimeout(() => H.removeLaunchView(), 1500)
  void pelDogetdivcachetimeVux(render)
}

const openNoNetwork = () => openPage('welcome/wifi', {}, { name: 'nowifi', animation: 'none' })

/** Removes stored values that were only for the previous run. */
function widgetStorageInt() {
  storage.remove('hasSeenLogin')
  storage.remove('baichuanShowLogin')
  storage.set('checkUpgrade', 'true')
}

let isAdvertDue = true

/** Shows the launch advert: a picture that an earlier start has stored, or an advert of the advert network. */
export function pelDoadvertPageVux(render: Render) {
  if (!isAdvertDue) return
  isAdvertDue = false
  const advert = storage.get<PageModule>('guide')?.private
  const picture = storage.get<string>('advertImgUrl')
  if (advert && picture && isOn(advert.show) && String(advert.type) === '0') {
    const pageParam = { waitTime: 3, img: picture, route: pelDoisNullVux(advert.topclick) ? '' : advert.topclick }
    pelDorouteVux({ name: 'welcomeAdPage', url: 'index/welcome', openType: 'frame', pageParam })
    void pelDogetdivcachetimeVux(render)
  } else if (advert && String(advert.type) === '1') {
    // The launch picture is shown for 2 seconds. Then the advert covers it, and the home page is drawn behind that.
    setTimeout(() => pelDoshowSplashActivityVux(advert.Adstyle), 2000)
    setTimeout(() => {
      H.removeLaunchView()
      void pelDogetdivcachetimeVux(render)
    }, 3000)
  } else openHome(render)
}

/**
 * Draws the stored home page at once. Then it asks the server which page designs have changed and whether a store is
 * reviewing this version, and draws the page again if something is different. At a first start there is no stored page,
 * so the design is loaded at the same time.
 */
export async function pelDogetdivcachetimeVux(render: Render) {
  const last = keptDesign('home')
  if (last) {
    render(last)
    await idle()
  }
  const flags = reviewFlags()
  const updateTimes = refreshUpdateTimes()
  const shown = last ?? (await pelDodivCacheVux('home'))
  if (!last && shown) render(shown)
  await updateTimes
  const hasReviewChanged = reviewFlags() !== flags
  // This page was opened before the app knew of the review.
  if (hasReviewChanged) pelDonightModeVux()
  const design = last ? await pelDodivCacheVux('home') : shown
  // Drawing the page again returns to the first tab. If the user is on another tab by now, the next start shows the new
  // design.
  const isNew = JSON.stringify(design) !== JSON.stringify(shown) && storage.get('lastRootFrame') === 'home'
  if (design && (isNew || hasReviewChanged)) render([...design])
  if (!design && !last) openNoNetwork()
}

async function refreshUpdateTimes() {
  const reply = await pelDoajaxRequestVux<DivUpdateTimes | null>('app_setting/getDivUpdateTime', 'GET', {})
  if (!reply) return
  if (!reply.code || !reply.data) return H.toast('数据获取失败！')
  storage.set('serverDivTime', reply.data)
  storeReviewFlags(reply.data)
  void refreshGuide()
}

async function refreshGuide() {
  const guide = await pelDodivCacheVux('guide')
  if (!guide) return
  storage.set('guide', guide[0])
  await pelDocacheAdvertimgVux()
}

const reviewFlags = () => `${storage.get('isAndroidShen') ?? 0}${storage.get('isIosShen') ?? 0}`

function storeReviewFlags({ android_version, ios_version }: DivUpdateTimes) {
  const { systemType, appVersion } = engine.device.facts
  storage.set('isAndroidShen', systemType === 'android' && android_version === appVersion ? 1 : 0)
  storage.set('isIosShen', systemType === 'ios' && ios_version === appVersion ? 1 : 0)
}

/** Stores the picture of the launch advert for the next start. */
export async function pelDocacheAdvertimgVux() {
  const image: string | undefined = storage.get<PageModule>('guide')?.private?.image
  if (pelDoisNullVux(image)) return forgetAdvert()
  if (!mayKeepFiles()) return storage.remove('advertPage')
  const saved = await engine.device.downloads.start({ url: image!, path: picturePath(image!), reuse: true })
  if (saved.state !== 1) return forgetAdvert()
  storage.set('advertPage', true)
  storage.set('advertImgUrl', saved.path)
}

function forgetAdvert() {
  storage.remove('advertPage')
  storage.remove('advertImgUrl')
}
