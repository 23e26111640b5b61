import { computed, ref } from 'vue'
import { stored } from '@/core'
import { storage } from '@/engine/page'

const isColour = (text: string | undefined) => Boolean(text) && CSS.supports('color', text!)

/**
 * The background of a campaign page: two colours from the server, from top to bottom. They are stored, so that the page
 * shows them at once the next time. `keys` are the storage keys: one for each colour, or one for both.
 *
 *     const { background, setColours } = useBackground(['zero_bg'], '#f6444f')
 */
export function useBackground(keys: string[], fallback: string) {
  const colours = ref(keys.flatMap((key) => stored(key).split('|')))

  const background = computed(() =>
    colours.value.length === 2 && colours.value.every(isColour)
      ? `linear-gradient(180deg, ${colours.value.join()}) fixed`
      : fallback,
  )

  /** Shows and stores the server's colours. If one is missing or invalid, it changes nothing and returns false. */
  function setColours(top?: string, bottom?: string): boolean {
    if (!isColour(top) || !isColour(bottom)) return false
    colours.value = [top!, bottom!]
    keys.forEach((key, index) => storage.set(key, keys.length > 1 ? colours.value[index] : colours.value.join('|')))
    return true
  }

  return { background, setColours, clear: () => void (colours.value = []) }
}
