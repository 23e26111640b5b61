import type { FreeRoute } from '@/core'
import type { StoreKind } from '../store'

/** The rows that merchants can edit as a text, with the fields of the shop's record. */
export const textRows: [label: string, type: string][][] = [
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

/** The link from each shop's settings to another page with settings. */
export const furtherSettings: Record<StoreKind, { title: string; route: FreeRoute }> = {
  mall: { title: '第三方物流', route: 'mall-user/third-logistics' },
  o2o: { title: '线下自定义佣金率', route: 'mall-user/merchant-commission' },
}
