import { onBeforeUnmount, onMounted } from 'vue'
import { useSurface } from './state'

/** Gives the status bar the text colour that goes with a sheet lying under it, as long as the sheet is there. */
export function useStatusTone(tone: 'dark' | 'light') {
  const { covers } = useSurface().state
  const cover = { tone }
  onMounted(() => covers.push(cover))
  onBeforeUnmount(() => covers.splice(covers.indexOf(cover), 1))
}
