import type { SwiperModule } from 'swiper/types'
import { on as hear } from '@/engine/page'

/**
 * Turns the slides by themselves while they are in sight, nobody holds them and their window is in front. Swiper's own way
 * to do so keeps the page busy in every frame.
 */
export const Autoplay: SwiperModule = ({ swiper, on }) => {
  let timer: number | undefined
  let isSeen = false
  // The header has the colours of some: they shouldn't change for a banner that was swiped or scrolled away.
  const sight = new IntersectionObserver((changes) => (isSeen = changes.at(-1)!.isIntersecting))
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
