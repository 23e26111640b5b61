import { ref } from 'vue'
import { stored } from '@/core'
import { storage } from '@/engine/page'

/** The server names colours; anything else would be more than a colour in the style. */
const isColor = (text = '') => CSS.supports('color', text)

/**
 * The ground of a campaign, from one colour at its top to another. The last ones are kept under `keys`, so that the page
 * has them before the server answers.
 *
 *     const { ground, paint } = useGround(['pull_new_bg_one', 'pull_new_bg_two'], '#f6444f')
 */
export function useGround(keys: [top: string, bottom: string], plain: string) {
  const between = (colors: (string | undefined)[]) =>
    colors.every(isColor) ? `linear-gradient(180deg, ${colors.join(', ')})` : undefined

  const ground = ref(between(keys.map(stored)) ?? plain)

  function paint(...colors: [top?: string, bottom?: string]) {
    const painted = between(colors)
    ground.value = painted ?? plain
    if (painted) for (const [place, key] of keys.entries()) storage.set(key, colors[place]!)
  }

  return { ground, paint }
}
