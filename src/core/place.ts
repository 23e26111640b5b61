import { engine, H, storage } from '@/engine/page'
import { offer, type Question } from './confirm'
import { stored } from './globals'
import { pelDopermissionReloadVux } from './permissions'

/* Where the user looks for local shops. Coordinates are those of the map service (BD-09) everywhere in the app. */

interface Place {
  lng?: number
  lat?: number
}

/** The chosen city and the last known place, as fields of a call. */
export const chosenPlace = () => ({ lng: stored('lng'), lat: stored('lat'), city: stored('cityName') })

/** The screens of local shops show what there is in this city. */
export function moveTo(city: string, { lng, lat }: Place = {}) {
  if (lng && lat) {
    storage.set('lng', lng)
    storage.set('lat', lat)
  }
  storage.set('cityName', city)
  H.sendEvent('city', city)
}

const failure = '获取当前位置失败,定位权限未打开'

/** Finds the phone, and remembers where it is. Nothing comes when the user was told why not, or no city is near. */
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

/** Finds the phone, and offers the city in which it is when another one is chosen. */
export async function pelDocityLocationVux() {
  const found = await findPhone('定位权限未打开')
  if (found) await pelDoIsGengHuanVux(found.city, found)
}

/** Finds the phone because the user asked for it, and chooses the city in which it is. */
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

/** Offers the located city when it isn't the chosen one. */
export async function pelDoIsGengHuanVux(city: string, place: Place) {
  if (isChosen(city)) return
  const question: Question = { title: '温馨提示', content: `当前定位城市：${city},是否切换?`, btn: ['否', '是'] }
  if (await offer(question, { name: 'confirmTwo', background: 'rgba(0,0,0,0.1)' })) moveTo(city, place)
}
