import { onBeforeUnmount, onMounted } from 'vue'
import { useSurface } from './state'

/** Sets the text colour of the status bar while a sheet is open below it. */
export function useStatusTone(tone: 'dark' | 'light') {
  const { covers } = useSurface().state
  const cover = { tone }
  onMounted(() => covers.push(cover))
  onBeforeUnmount(() => covers.splice(covers.indexOf(cover), 1))
}
