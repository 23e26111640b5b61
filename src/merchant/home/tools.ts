/*
 * Builds the buttons of the merchant centre as plain data. Entries that belong to one kind of shop
 * are dropped for the other, and the rest keep their order. The dashboard's `openTool` later takes
 * a chosen entry apart to open its page.
 */
import * as icons from '@icons'
import type { FreeRoute } from '@/core'
import type { StoreKind } from '../store'

export interface Tool {
  label: string
  /** The title of the window. By default it is the label. */
  title?: string
  icon: string
  color: string
  route: FreeRoute
  /**
   * Goes to `openPage` as the `name` option, apart from the route.
   */
  window: string
  /** The kind of shop that has this tool. By default both have it. */
  only?: StoreKind
}

export const storeNames: Record<StoreKind, string> = { mall: '自营店铺', o2o: 'O2O店铺' }

/** The buttons of the merchant centre for one kind of shop. */
export function toolsOf(kind: StoreKind): Tool[] {
  // Built anew in each call, because the first label depends on `kind`. Its own title keeps the
  // window's heading the same for both shops.
  const all: Tool[] = [
    {
      label: storeNames[kind],
      title: '店铺设置',
      icon: icons.shop,
      color: '#3d7eff',
      route: 'mall-user/merchant-shop-site',
      window: 'merchant-address-edit',
    },
    {
      label: '商品管理',
      icon: icons.bag,
      color: '#ff8a3d',
      route: 'mall-user/merchants-goods-win',
      window: 'merchants-goods',
    },
    {
      label: '商家订单',
      icon: icons.order,
      color: '#12a05c',
      route: 'mall-user/merchant-matter-win',
      window: 'merchant-matter',
    },
    {
      label: '商家收益',
      icon: icons.earn,
      color: '#f5466a',
      route: 'mall-user/merchants-earnings',
      window: 'merchants-earnings',
    },
    {
      label: '商品收款码',
      icon: icons.qrCode,
      color: '#12a05c',
      only: 'o2o',
      route: 'mall-user/merchant-money-code',
      window: 'merchant-money-code',
    },
    {
      label: '商家账单',
      icon: icons.invoice,
      color: '#3d7eff',
      route: 'mall-user/merchants-bill',
      window: 'merchants-bill',
    },
    {
      label: '优惠券',
      icon: icons.coupon,
      color: '#f5466a',
      route: 'mall-user/merchant-coupon-win',
      window: 'merchant-coupon',
    },
    {
      label: '评论管理',
      icon: icons.comment,
      color: '#ff8a3d',
      route: 'mall-user/merchant-comment-win',
      window: 'merchant-comment',
    },
  ]
  // Without `only` the default is `kind` itself, so the comparison holds. For 'mall' the entry
  // with 'o2o' fails it, which leaves seven of the eight.
  return all.filter(({ only = kind }) => only === kind)
}
