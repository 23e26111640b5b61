import { entries } from '../core/designs.ts'
import { icon } from '../shell/designs/parts.ts'
import { category, custom, home, ownPage, page, routes } from '../shell/designs/routes.ts'

entries('home', 10, [
  icon('淘宝', 'shopping-bags', custom('taobao', '淘宝天猫')),
  icon('京东', 'package', home('jd')),
  icon('拼多多', 'red-envelope', home('pdd')),
  icon('唯品会', 'high-heeled-shoe', home('vip')),
  icon('苏宁', 'television', home('suning')),
])

entries('home', 40, [
  icon('边看边买', 'clapper-board', routes.videos),
  icon('好货优选', 'wrapped-gift', routes.goodStuff),
  icon('视频导购', 'movie-camera', page('marketing/buy-video', 'buy-video')),
  icon('链接转换', 'magic-wand', routes.conversion),
  icon('全部分类', 'card-index-dividers', routes.categories),
])

entries('home', 90, [
  icon('零食', 'cookie', category('食品', 9)),
  icon('护肤', 'lotion-bottle', category('美妆', 7)),
  icon('耳机', 'headphone', category('数码', 11)),
  icon('收纳', 'basket', category('居家', 10)),
  icon('童装', 'teddy-bear', category('母婴', 8)),
  icon('跑鞋', 'running-shoe', category('鞋靴', 4)),
  icon('健身', 'basketball', category('运动', 13)),
  icon('猫狗', 'cat-face', category('宠物', 15)),
  icon('裙装', 'dress', category('女装', 1)),
  icon('猜你喜欢', 'sparkling-heart', custom('for-you', '猜你喜欢')),
])

const orders = (text: string, picture: string, shopType: string) =>
  icon(text, picture, ownPage('user/order-win', 'order', { status: '0', shopType }))

entries('orders', 10, [
  orders('淘宝', 'shopping-bags', 'tao'),
  orders('京东', 'package', 'jd'),
  orders('拼多多', 'red-envelope', 'pdd'),
])

entries('tools', 60, [icon('淘宝频道', 'shopping-bags', custom('taobao', '淘宝天猫'))])
