import type { SwiperModule } from 'swiper/types'
import { sightObserver } from '@/core'
import { on as hear } from '@/engine/page'

/**
 * Changes the slides by itself while the carousel is in sight, no finger is on it and its window is in front. Swiper's
 * own module would run code in every animation frame.
 */
export const Autoplay: SwiperModule = ({ swiper, on }) => {
  let timer: number | undefined
  let isSeen = false
  // Some headers take their colours from the shown slide. They must not change while the banner is out of sight.
  const sight = sightObserver((isInSight) => (isSeen = isInSight))
  const rest = () => clearTimeout(timer)

  function wait() {
    const { autoplay } = swiper.params
    rest()
    if (typeof autoplay === 'object') timer = window.setTimeout(turn, autoplay.delay)
  }

  function turn() {
    const { autoplay, loop } = swiper.params
    wait()
    if (!isSeen) return
    if (typeof autoplay === 'object' && autoplay.reverseDirection) swiper.slidePrev()
    else if (swiper.isEnd && !loop) swiper.slideTo(0)
    else swiper.slideNext()
  }

  const stops = [hear('viewdisappear', rest), hear('viewappear', wait)]
  on('init', () => {
    sight.observe(swiper.el)
    wait()
  })
  on('touchStart', rest)
  on('touchEnd', wait)
  on('destroy', () => [rest, () => sight.disconnect(), ...stops].forEach((stop) => stop()))
}
