import { engine, H, storage } from '@/engine/page'
import { offer, type Question } from './confirm'
import { stored } from './globals'
import { pelDopermissionReloadVux } from './permissions'

/* The city and the place for which local shops are shown. All coordinates are those of the map service (BD-09). */

interface Place {
  lng?: number
  lat?: number
}

/** The chosen city and the last known coordinates, as fields of a call. */
export const chosenPlace = () => ({ lng: stored('lng'), lat: stored('lat'), city: stored('cityName') })

/** Chooses a city, and tells the pages with local shops. */
export function moveTo(city: string, { lng, lat }: Place = {}) {
  if (lng && lat) {
    storage.set('lng', lng)
    storage.set('lat', lat)
  }
  storage.set('cityName', city)
  H.sendEvent('city', city)
}

const failure = '获取当前位置失败,定位权限未打开'

/**
 * Locates the phone and stores its coordinates. Resolves to `undefined` if no city is known there, or if locating fails. Then
 * a toast says why.
 */
async function findPhone(whenOff: string) {
  const { location } = engine.device
  if (!location.enabled()) return refuse(whenOff)
  const place = await location.locate()
  if (!place.status) return refuse(failure)
  const { lon: lng, lat } = place
  storage.set('lng', lng)
  storage.set('lat', lat)
  const address = await location.addressOf(lng, lat)
  return address.status ? { lng, lat, city: plainName(address.city) } : undefined
}

/** Locates the phone. If it is in another city than the chosen one, the user can switch to that. */
export async function pelDocityLocationVux() {
  const found = await findPhone('定位权限未打开')
  if (found) await pelDoIsGengHuanVux(found.city, found)
}

/** Locates the phone because the user has asked for it, and chooses its city without a question. */
export async function relocate() {
  const found = await findPhone(failure)
  if (!found) return
  if (found.city && !isChosen(found.city)) moveTo(found.city)
  H.toast('重新定位成功', 'bottom', 1000)
}

function isChosen(city: string): boolean {
  const chosen = storage.get<string>('cityName')
  return Boolean(chosen) && city.includes(chosen!)
}

const plainName = (city: string) => city.replace('市', '').replace('县', '').replace('区', '').trim()

function refuse(msg: string): undefined {
  void pelDopermissionReloadVux('location')
  storage.set('lng', '')
  storage.set('lat', '')
  H.toast(msg, 'bottom')
}

/** If the phone isn't in the chosen city, asks whether to switch to the city where it is. */
export async function pelDoIsGengHuanVux(city: string, place: Place) {
  if (isChosen(city)) return
  const question: Question = { title: '温馨提示', content: `当前定位城市：${city},是否切换?`, btn: ['否', '是'] }
  if (await offer(question, { name: 'confirmTwo', background: 'rgba(0,0,0,0.1)' })) moveTo(city, place)
}
