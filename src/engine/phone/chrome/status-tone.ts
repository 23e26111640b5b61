import { onBeforeUnmount, onMounted } from 'vue'
import { useSurface } from './state'

/** Sets the text colour of the status bar while a sheet is open below it. */
export function useStatusTone(tone: 'dark' | 'light') {
  const { statusTones } = useSurface().state
  const own = { tone }
  onMounted(() => statusTones.push(own))
  onBeforeUnmount(() => statusTones.splice(statusTones.indexOf(own), 1))
}
