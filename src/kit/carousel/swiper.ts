/**
 * The library for carousels. It is loaded when the first carousel comes into view, so that the page is drawn sooner.
 */
import Swiper from 'swiper'
import { EffectCoverflow, EffectCube, EffectFade, EffectFlip, FreeMode } from 'swiper/modules'
import { Autoplay } from './autoplay'
import 'swiper/css/effect-coverflow'
import 'swiper/css/effect-cube'
import 'swiper/css/effect-fade'
import 'swiper/css/effect-flip'

const modules = [Autoplay, EffectCoverflow, EffectCube, EffectFade, EffectFlip, FreeMode]

export { modules, Swiper }
