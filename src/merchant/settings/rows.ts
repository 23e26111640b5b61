import type { FreeRoute } from '@/core'
import type { StoreKind } from '../store'

/** What merchants write about their shop, by the fields of its record. */
export const writtenRows: [label: string, type: string][][] = [
  [
    ['联系人', 'contacts'],
    ['联系人电话', 'contact_mobile'],
    ['电子邮箱', 'email'],
  ],
  [
    ['退换货收货人', 'return_linkman'],
    ['退换货联系方式', 'return_mobile'],
  ],
  [
    ['客服appkey', 'app_key'],
    ['客服ID', 'service_id'],
    ['预留客服QQ', 'qq'],
  ],
]

/** Settings that have a page of their own. */
export const furtherSettings: Record<StoreKind, { title: string; route: FreeRoute }> = {
  mall: { title: '第三方物流', route: 'mall-user/third-logistics' },
  o2o: { title: '线下自定义佣金率', route: 'mall-user/merchant-commission' },
}
