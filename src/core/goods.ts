import type { Plain } from '@/engine/page'
import { pelDoisNullVux } from './format'
import type { Value } from './globals'
import { openPage } from './open'
import { pelDorouteVux } from './router'

/** A platform that sells goods. Records name it by a letter. */
export interface Platform {
  /** The name of the platform in calls and on the page of goods. */
  type: string
  name: string
  /** The name in one character. */
  short: string
  icon: string
  squareIcon: string
}

/** All platforms by their letter. `undefined` for an unknown letter. */
export const platforms: Partial<Record<string, Platform>> = {
  B: platform('tb', '天猫', '猫', 'tmall_icon.png', 'img17.jpg'),
  C: platform('tb', '淘宝', '淘', 'tb_icon.png', 'tb-square.png'),
  J: platform('jd', '京东', '京', 'jd_icon.png', 'jd.png'),
  P: platform('pdd', '拼多多', '拼', 'pdd_icon.png', 'pdd.png'),
  W: platform('vip', '唯品会', '唯', 'vip_icon.png', 'vip-square.png'),
  M: platform('mgj', '蘑菇街', '蘑', 'mgj_icon.png', 'mgj-square.png'),
  S: platform('suning', '苏宁', '苏', 'suning_icon.png', 'sn-square.png'),
  Z: platform('zy', '自营', '自', 'mall_icon.png'),
  O: platform('o2o', 'o2o', '店', 'o2o_icon.png'),
}

function platform(type: string, name: string, short: string, icon: string, squareIcon = icon): Platform {
  return { type, name, short, icon: `/image/icon/${icon}`, squareIcon: `/image/icon/${squareIcon}` }
}

/** Goods as they appear in lists, details, shares, favourites and footprints. */
export interface GoodsRecord {
  goods_id?: Value
  /** The letter of the platform. Goods in posts have `type` and `goodsid` instead. */
  shop_type?: string
  type?: string
  goodsid?: Value
  title?: string
  img?: string
  price?: Value
  discount_price?: Value
  coupon_price?: Value
  /** The user's income from these goods. The first element of `commission_sub` is the income at the next level. */
  commission?: Value
  commission_sub?: Value[]
  volume?: Value
  sellerNick?: string
  supplierid?: Value
  search_id?: Value
  goods_sign?: string
  zs_duo_id?: Value
  /** Lists of PDD ask for the next page with the `list_id` of the last goods. */
  list_id?: string
}

/** Goods of the mall and of local shops have pages of their own, which need a login. */
const ownDetails: Partial<Record<string, string>> = { zy: 'mall', mall: 'mall', o2o: 'o2o' }

/** Opens the page of goods, in a window of its own for each id. Does nothing without an id. */
export function pelDogoodsdetailsVux(type: string, goods?: (Plain & Pick<GoodsRecord, 'img'>) | null, id?: Value) {
  if (pelDoisNullVux(id)) return
  const own = ownDetails[type]
  pelDorouteVux({
    title: '商品详情',
    name: `goods-details${id}`,
    url: `${own ?? 'goods'}/goods-details`,
    openType: 'win',
    islogin: own ? 1 : 0,
    pageParam: { ...goods, type, id },
  })
}

/** Opens the page of the goods on a card. */
export function pelDogoodsdetails2Vux(goods: GoodsRecord) {
  if (pelDoisNullVux(goods.shop_type)) return pelDogoodsdetailsVux(goods.type || 'tb', goods, goods.goodsid)
  pelDogoodsdetailsVux(platforms[goods.shop_type]?.type ?? '', goods, goods.goods_id)
}

/** Shows a popup over the page until another app has opened the goods. */
export const pelDolayerGotaobaoVux = (param: Plain = {}) =>
  openPage('layer/go-tao-bao', { type: 'tb', ...param }, { name: 'layer-gotaobao' })
