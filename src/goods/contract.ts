import type { GoodsRecord, Value } from '@/core'
import type { GoodsCard } from './details/record'
import type { FavoriteChange } from './details/useOffer'
import type { SharedGoods, ShareParam } from './share/material'

/** The text that the user copied in another app, and the name of the frame that found it in the clipboard. */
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
    /** The page starts with the text `copied`. With `iszhuan` alone it starts with the text in the clipboard. */
    'goods/zhuan-lian-tool': { iszhuan?: Value | boolean; copied?: string }
    'index/alibaichuan-frame': { url?: string }
    'index/alibaichuan-win': { url?: string }
    'layer/coupons-search': Copied & { title?: string }
    'layer/go-tao-bao': { type: string; commission?: Value; coupon_price?: Value; total?: Value }
    'layer/tao-bao-auth': { url?: string }
    /** `isAli` 1: the page can open the goods. Otherwise it searches for `title`. */
    'layer/tao-bao-keys': Copied & GoodsRecord & { title: string; goodsId?: Value; isAli?: Value }
  }
  interface Events {
    favoriteChange: FavoriteChange
  }
}
