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

/** Goods on sale for some hours. Some records name their platform in another spelling. */
export interface SaleGoods extends GoodsRecord {
  shoptype?: string
  /** Unix seconds. */
  start_time?: Value
  end_time?: Value
}

/** Goods of PDD under one theme. */
export interface PddVenueRecord {
  id: Value
  name: string
  image_url?: string
  /** What one earns on average, in per cent. */
  rate?: Value
  goods?: GoodsRecord[]
}

export interface BigBrandRecord {
  id: Value
  name: string
  /** Its logo. */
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

/** How a flash sale stands: before it, while it runs, after it; nothing while that isn't known. */
export type SaleState = '' | '距开始' | '距结束' | '已开抢'

const outside = ['tb', 'jd', 'pdd', 'vip', 'mgj', 'suning']

/** Goods of a flash sale can't be had before it begins. */
export function openSeckill(goods: SaleGoods, state?: SaleState) {
  if (state === '距开始') return H.toast('活动暂未开始', 'middle', 3000)
  const type = platforms[goods.shop_type || goods.shoptype || '']?.type ?? ''
  pelDogoodsdetailsVux(outside.includes(type) ? type : 'tb', { ...goods }, goods.goods_id)
}

export const openGoods = pelDogoodsdetails2Vux

export const openVenue = ({ id, name, image_url }: PddVenueRecord) =>
  openPage('special/pdd-special-list', { id, title: name, img: image_url }, { name: 'pelDopdd-special-listVux' })

export const openBrand = (brand: BigBrandRecord) =>
  openPage('special/big-brand-list', { ...brand }, { name: 'pelDobigbrandlistVux' })

/** A brand's shop is a page of its platform. */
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
