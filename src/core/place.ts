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

/** Finds the phone, and offers the city in which it is when another one is chosen. */
export async function pelDocityLocationVux() {
  const { location } = engine.device
  if (!location.enabled()) return refuse('定位权限未打开')
  const place = await location.locate()
  if (!place.status) return refuse('获取当前位置失败,定位权限未打开')
  const { lon: lng, lat } = place
  storage.set('lng', lng)
  storage.set('lat', lat)
  const address = await location.addressOf(lng, lat)
  if (address.status) await pelDoIsGengHuanVux(plainName(address.city), { lng, lat })
}

const plainName = (city: string) => city.replace('市', '').replace('县', '').replace('区', '').trim()

function refuse(msg: string) {
  void pelDopermissionReloadVux('location')
  storage.set('lng', '')
  storage.set('lat', '')
  H.toast(msg, 'bottom')
}

/** Offers the located city when it isn't the chosen one. */
export async function pelDoIsGengHuanVux(city: string, place: Place) {
  const chosen = storage.get<string>('cityName')
  if (chosen && city.includes(chosen)) return
  const question: Question = { title: '温馨提示', content: `当前定位城市：${city},是否切换?`, btn: ['否', '是'] }
  if (await offer(question, { name: 'confirmTwo', background: 'rgba(0,0,0,0.1)' })) moveTo(city, place)
}
