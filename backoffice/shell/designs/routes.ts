import type { Route } from '../../core/designs.ts'

/* The routes to which designs lead. */

type More = Partial<Route>

export const page = (url: string, name: string, pageParam: Record<string, unknown> = {}, more: More = {}): Route => ({
  url,
  name,
  openType: 'win',
  pageParam,
  ...more,
})

/** A page that asks for a login first. */
export const ownPage = (url: string, name: string, pageParam: Record<string, unknown> = {}): Route =>
  page(url, name, pageParam, { islogin: 1 })

/** A popup over the page that has the link. */
export const popup = (name: string, pageParam: Record<string, unknown> = {}, more: Partial<Route> = {}): Route =>
  page(`layer/${name}`, `layer-${name}`, pageParam, { openType: 'frame', ...more })

/** The home window of a platform, of the mall or of the local shops. */
export const home = (name: string) => page('index/index', name)

/** A page that shows a design. The window is called like the design, by whose name the app keeps it. */
export const custom = (id: string, title: string) => page('index/custom', id, { id, title })

/** A category of goods, as a window with a title or as a tab of a home window. */
export const category = (title: string, cid: number, apitype = 'tb', more: More = {}): Route =>
  page(
    'special/cate',
    `cate${cid}`,
    { title, url: 'goods_data/index', parameter: { datatype: 'custom', apitype, cid } },
    more,
  )

/** One of a platform's own lists of goods. */
export const material = (url: 'coupon-live' | 'featured-goods' | 'trend', type: string, title: string) =>
  page(`special/${url}`, `${url}-${type}`, { type, title })

/** A topic with a banner and tabs, in colours of its own. */
export const topic = (id: string, title: string, headbgColor: string, bodybgColor: string) =>
  page('special/custom', `topic-${id}`, { id, title, headbgColor, headfontColor: '#ffffff', bodybgColor })

export const recommended = (type: string) => page('special/recommend', `recommend${type}`, { type })

export const routes = {
  bigBrands: page('special/big-brand-win', 'big-brand'),
  brandShops: page('special/brand-shop-win', 'brand-shop', { title: '品牌店铺' }),
  cart: ownPage('mall/shopping-cart-win', 'shopping-cart', { storeType: 'mall' }),
  categories: page('goods/goods-cate', 'goods-cate', { type: 'tb' }),
  conversion: page('goods/zhuan-lian-tool', 'zhuan-lian'),
  flights: page('activity/fliggy', 'fliggy'),
  goodStuff: page('special/good-stuff-win', 'good-stuff'),
  help: page('user/help-center', 'help-center'),
  hotSale: page('special/hotsale-win', 'hotsale'),
  invite: ownPage('marketing/share-banner', 'sharebanner'),
  lives: page('videolive/video-index-win', 'videolive-index', { type: 'live' }),
  largeCoupons: material('coupon-live', 'largeCoupon', '大额券'),
  lifeCoupons: page('special/coupons-win', 'coupons'),
  localLife: page('activity/kou-bei', 'kou-bei'),
  messages: page('tongzhi', 'tongzhi', {}, { title: '消息' }),
  moneyTree: ownPage('marketing/money-tree', 'money-tree'),
  privileges: page('vipcard/vipcard-index', 'vipcard-index'),
  rebateShops: page('rebate/rebate-index', 'rebate-index'),
  sale: page('special/seckill-win', 'seckill'),
  scan: page('openq', 'openq', {}, { title: '扫一扫' }),
  signIn: ownPage('marketing/sign-in', 'sign-in'),
  takeaway: page('activity/eleme', 'eleme'),
  talents: page('special/talent-win', 'talent'),
  tasks: ownPage('marketing/task-index', 'task-index'),
  tour: page('rebate/rebate-tour', 'rebate-tour', { id: 'rebate-tour', type: 3 }),
  venues: page('special/pdd-special', 'pddspecial'),
  videos: page('goods/douhuo-win', 'douhuo'),
  wheel: ownPage('marketing/wheel-surf', 'wheel-surf'),
}
