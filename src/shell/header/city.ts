import { ref } from 'vue'
import { pelDocityLocationVux } from '@/core'
import { on, storage } from '@/engine/page'

const fallback = '北京'

/** The chosen city of the local shops. When the phone is found in another one, the user is offered that. */
export function useCity() {
  const city = ref<string>(storage.get('cityName') || fallback)
  storage.set('cityName', city.value)
  on('city', (name) => name && (city.value = name))
  void pelDocityLocationVux()
  return city
}
