import type { SwiperModule } from 'swiper/types'
import { on as hear } from '@/engine/page'

/**
 * Turns the slides by themselves while nobody holds them and their window is in front. Swiper's own way to do so keeps the
 * page busy in every frame.
 */
export const Autoplay: SwiperModule = ({ swiper, on }) => {
  let timer: number | undefined
  const rest = () => clearTimeout(timer)

  function wait() {
    const { autoplay } = swiper.params
    rest()
    if (typeof autoplay === 'object') timer = window.setTimeout(turn, autoplay.delay)
  }

  function turn() {
    const { autoplay, loop } = swiper.params
    if (typeof autoplay === 'object' && autoplay.reverseDirection) swiper.slidePrev()
    else if (swiper.isEnd && !loop) swiper.slideTo(0)
    else swiper.slideNext()
    wait()
  }

  const stops = [hear('viewdisappear', rest), hear('viewappear', wait)]
  on('init', wait)
  on('touchStart', rest)
  on('touchEnd', wait)
  on('destroy', () => [rest, ...stops].forEach((stop) => stop()))
}
