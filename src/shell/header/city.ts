import { ref } from 'vue'
import { offer, pelDopermissionReloadVux, type Question } from '@/core'
import { engine, H, on, storage } from '@/engine/page'

const fallback = '北京'

interface Place {
  lng?: number
  lat?: number
}

/** The chosen city of the local shops. When the phone is found in another one, the user is offered that. */
export function useCity() {
  const city = ref<string>(storage.get('cityName') || fallback)
  storage.set('cityName', city.value)
  on<string>('city', (name) => name && (city.value = name))
  void pelDocityLocationVux()
  return city
}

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
  engine.toast({ msg, duration: 2000, location: 'bottom' })
}

/** Offers the located city when it isn't the chosen one. */
export async function pelDoIsGengHuanVux(city: string, place: Place) {
  const chosen = storage.get<string>('cityName')
  if (chosen && city.includes(chosen)) return
  const question: Question = { title: '温馨提示', content: `当前定位城市：${city},是否切换?`, btn: ['否', '是'] }
  if (await offer(question, { name: 'confirmTwo', background: 'rgba(0,0,0,0.1)' })) moveTo(city, place)
}

/** The screens of local shops show what there is in this city. */
function moveTo(city: string, { lng, lat }: Place) {
  if (lng && lat) {
    storage.set('lng', lng)
    storage.set('lat', lat)
  }
  storage.set('cityName', city)
  H.sendEvent('city', city)
}
