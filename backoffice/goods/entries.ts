/*
 * Puts the goods' icons into the home and orders designs. It exports nothing: the calls take
 * effect when the module is imported, so that import must stay.
 */
import { entries } from '../core/designs.ts'
import { icon } from '../shell/designs/parts.ts'
import { custom, home, ownPage, page, routes } from '../shell/designs/routes.ts'

entries('home', 10, [
  icon('淘宝', 'shopping-bags', custom('taobao', '淘宝天猫')),
  icon('京东', 'package', home('jd')),
  icon('拼多多', 'red-envelope', home('pdd')),
  icon('唯品会', 'high-heeled-shoe', home('vip')),
  icon('苏宁', 'television', home('suning')),
])

entries('home', 80, [
  icon('好货优选', 'gem-stone', routes.goodStuff),
  icon('视频导购', 'movie-camera', page('marketing/buy-video', 'buy-video')),
])

entries('home', 100, [icon('链接转换', 'magic-wand', routes.conversion)])

/**
 * All three open the same order page and differ in shopType, where Taobao is called tao and not
 * tb.
 */
const orders = (text: string, picture: string, shopType: string) =>
  icon(text, picture, ownPage('user/order-win', 'order', { status: '0', shopType }))

entries('orders', 10, [
  orders('淘宝', 'shopping-bags', 'tao'),
  orders('京东', 'package', 'jd'),
  orders('拼多多', 'red-envelope', 'pdd'),
])
