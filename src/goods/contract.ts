import type { GoodsRecord, Value } from '@/core'
import type { GoodsCard } from './details/record'
import type { FavoriteChange } from './details/useOffer'
import type { SharedGoods, ShareParam } from './share/material'

/** The text that the user copied in another app, and the frame that found it in the clipboard. */
interface Copied {
  copied?: string
  frameName?: string
}

declare module '@/engine/page' {
  interface PageParams {
    'goods/douhuo-frame': { cateId: string }
    'goods/douhuo-win': { title?: string }
    'goods/goods-cate': { type?: string }
    'goods/goods-comment': { data: GoodsCard; video?: string }
    'goods/goods-details': GoodsCard & { task?: string }
    'goods/goods-share': ShareParam
    'goods/goods-share-poster': { img: string; imgurl?: string; list?: string[]; goods?: SharedGoods }
    'goods/search': { task?: string; type?: string; wd?: string }
    /** It begins with this text, or with what the clipboard holds when there is only `iszhuan`. */
    'goods/zhuan-lian-tool': { iszhuan?: Value | boolean; copied?: string }
    'index/alibaichuan-frame': { url?: string }
    'index/alibaichuan-win': { url?: string }
    'layer/coupons-search': Copied & { title?: string }
    'layer/go-tao-bao': { type: string; commission?: Value; coupon_price?: Value; total?: Value }
    'layer/tao-bao-auth': { url?: string }
    /** `isAli` 1: the goods can be opened; otherwise `title` is searched. */
    'layer/tao-bao-keys': Copied & GoodsRecord & { title: string; goodsId?: Value; isAli?: Value }
  }
  interface Events {
    favoriteChange: FavoriteChange
  }
}
