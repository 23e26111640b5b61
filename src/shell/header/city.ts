import { ref } from 'vue'
import { pelDocityLocationVux } from '@/core'
import { on, storage } from '@/engine/page'

const fallback = '北京'

/** The city whose local shops are shown. If the phone is in another city, the user is asked whether to switch. */
export function useCity() {
  const city = ref<string>(storage.get('cityName') || fallback)
  storage.set('cityName', city.value)
  on('city', (name) => name && (city.value = name))
  void pelDocityLocationVux()
  return city
}
