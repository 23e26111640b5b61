import type { Value } from '@/core'
import type { LifeCouponSubcategoryRecord } from './life-coupons'
import type { BigBrandRecord } from './list/records'

/** A topic that the operator has designed. */
interface TopicParam {
  id?: Value
  title?: string
  bodybgColor?: string
}

declare module '@/engine/page' {
  interface PageParams {
    'special/big-brand-frame': { cateId?: Value }
    'special/big-brand-list': BigBrandRecord
    'special/big-brand-win': None
    'special/brand-shop-frame': { cateId?: Value }
    'special/brand-shop-win': { title?: string }
    'special/cate': {
      title?: string
      url?: string
      /** The category and its platform. With `attr` "M" the user can't sort the goods. */
      parameter?: { apitype?: string; cid?: Value; attr?: string; datatype?: string }
    }
    'special/coupon-live': { type?: string; title?: string }
    'special/coupons-frame': { cateId?: Value; childCate?: LifeCouponSubcategoryRecord[] }
    'special/coupons-win': { title?: string }
    'special/custom': TopicParam & { headbgColor?: string; headfontColor?: string }
    'special/custom-frame': TopicParam
    'special/featured-goods': { type?: string; title?: string }
    'special/hotsale-frame': { cateId?: Value }
    'special/hotsale-new-frame': { id?: Value; hostType?: string }
    /** `hotsale`: the rankings of PDD, `hotsale2`: those of Taobao. */
    'special/hotsale-new-win': { type?: string }
    'special/hotsale-win': None
    'special/hotsale2': { title?: string }
    'special/hotsale2-frame': { cateId?: Value }
    'special/hotsale2-win': None
    'special/pdd-special': { title?: string }
    'special/pdd-special-list': { id: Value; title: string; img?: string }
    'special/recommend': { type?: Value; title?: string }
    'special/seckill-frame': { cateId?: Value }
    /** The id of the sale hour that is shown first. */
    'special/seckill-win': { id?: Value }
    'special/trend': { type?: string; title?: string }
  }
}
