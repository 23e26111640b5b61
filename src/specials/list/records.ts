import { H } from '@/engine/page'
import {
  openPage,
  pelDogoodsdetails2Vux,
  pelDogoodsdetailsVux,
  pelDorouteVux,
  platforms,
  type GoodsRecord,
  type Value,
} from '@/core'

/** Goods on sale for some hours. Some records have `shoptype` instead of `shop_type`. */
export interface SaleGoods extends GoodsRecord {
  shoptype?: string
  /** Unix seconds. */
  start_time?: Value
  end_time?: Value
}

/** A theme under which PDD lists goods. */
export interface PddVenueRecord {
  id: Value
  name: string
  image_url?: string
  /** The average commission in per cent. */
  rate?: Value
  goods?: GoodsRecord[]
}

export interface BigBrandRecord {
  id: Value
  name: string
  /** The logo. */
  image_url?: string
  introduce?: string
  goods?: GoodsRecord[]
}

export interface BrandShopRecord {
  name: string
  details?: string
  img?: string
  url: string
}

export type SpecialRecord = SaleGoods | PddVenueRecord | BigBrandRecord | BrandShopRecord

/** The state of a flash sale: before it begins, while it runs, after its end. Empty if it isn't known yet. */
export type SaleState = '' | '距开始' | '距结束' | '已开抢'

const outsidePlatforms = ['tb', 'jd', 'pdd', 'vip', 'mgj', 'suning']

/** Opens goods of a flash sale. Before it begins, a toast tells the user to wait. */
export function openSeckill(goods: SaleGoods, state?: SaleState) {
  if (state === '距开始') return H.toast('活动暂未开始', 'middle', 3000)
  const type = platforms[goods.shop_type || goods.shoptype || '']?.type ?? ''
  pelDogoodsdetailsVux(outsidePlatforms.includes(type) ? type : 'tb', { ...goods }, goods.goods_id)
}

export const openGoods = pelDogoodsdetails2Vux

export const openVenue = ({ id, name, image_url }: PddVenueRecord) =>
  openPage('special/pdd-special-list', { id, title: name, img: image_url }, { name: 'pelDopdd-special-listVux' })

export const openBrand = (brand: BigBrandRecord) =>
  openPage('special/big-brand-list', { ...brand }, { name: 'pelDobigbrandlistVux' })

/** Opens a brand's shop, which is a web page of its platform. */
export const dealAdLink = ({ url, name }: BrandShopRecord) =>
  pelDorouteVux({
    url: 'index/url',
    name: 'url',
    openType: 'win',
    pageParam: {
      url,
      urlType: 'checkcoupon',
      type: 'tb',
      title: name,
      style: { color: '#333', background: 'linear-gradient(to right, #fff, #fff)' },
    },
  })
