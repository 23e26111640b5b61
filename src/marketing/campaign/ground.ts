import { computed, ref } from 'vue'
import { stored } from '@/core'
import { storage } from '@/engine/page'

const isColour = (text: string | undefined) => Boolean(text) && CSS.supports('color', text!)

/**
 * The ground of a campaign, from one colour at the top to another at the bottom. The last ones are kept, so that the page
 * begins with them: each under a key of its own, or both under one.
 *
 *     const { ground, paint } = useGround(['zero_bg'], '#f6444f')
 */
export function useGround(keys: string[], usual: string) {
  const colours = ref(keys.flatMap((key) => stored(key).split('|')))

  const ground = computed(() =>
    colours.value.length === 2 && colours.value.every(isColour)
      ? `linear-gradient(180deg, ${colours.value.join()}) fixed`
      : usual,
  )

  /** Takes the colours that the server names. Returns whether it names two. */
  function paint(one?: string, two?: string): boolean {
    if (!isColour(one) || !isColour(two)) return false
    colours.value = [one!, two!]
    keys.forEach((key, place) => storage.set(key, keys.length > 1 ? colours.value[place] : colours.value.join('|')))
    return true
  }

  return { ground, paint, clear: () => void (colours.value = []) }
}
