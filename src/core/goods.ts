import type { Plain } from '@/engine/page'
import { pelDoisNullVux } from './format'
import type { Value } from './globals'
import { openPage } from './open'
import { pelDorouteVux } from './router'

/** A source of goods, known by a letter. */
export interface Platform {
  /** How endpoints and the goods details call it. */
  type: string
  name: string
  /** The name in one character. */
  short: string
  icon: string
  squareIcon: string
}

/** The one table of goods sources. Any letter may be looked up; one that isn't known gives nothing. */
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

/** A goods card, as lists, details, shares, favourites and footprints have it. */
export interface GoodsRecord {
  goods_id?: Value
  /** The letter of the platform; share material has a goods `type` and `goodsid` instead. */
  shop_type?: string
  type?: string
  goodsid?: Value
  title?: string
  img?: string
  price?: Value
  discount_price?: Value
  coupon_price?: Value
  /** What the user may earn, and in the first element of `commission_sub` what they would a level higher. */
  commission?: Value
  commission_sub?: Value[]
  volume?: Value
  sellerNick?: string
  supplierid?: Value
  search_id?: Value
  goods_sign?: string
  zs_duo_id?: Value
  /** The PDD lists page by it. */
  list_id?: string
}

/** Goods that are sold by the app itself have details of their own, for users only. */
const ownDetails: Partial<Record<string, string>> = { zy: 'mall', mall: 'mall', o2o: 'o2o' }

/** Opens the details of goods, each in a window of its own. Without an id nothing happens. */
export function pelDogoodsdetailsVux(type: string, goods?: Plain | null, id?: Value) {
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

/** A tap on a goods card. */
export function pelDogoodsdetails2Vux(goods: GoodsRecord) {
  if (pelDoisNullVux(goods.shop_type)) return pelDogoodsdetailsVux(goods.type || 'tb', goods, goods.goodsid)
  pelDogoodsdetailsVux(platforms[goods.shop_type]?.type ?? '', goods, goods.goods_id)
}

/** The popup that covers the screen while another app opens the goods. */
export const pelDolayerGotaobaoVux = (param: Plain = {}) =>
  openPage('layer/go-tao-bao', { type: 'tb', ...param }, { name: 'layer-gotaobao' })
