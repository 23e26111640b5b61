import { openPage, stored, type Value } from '@/core'
import { H } from '@/engine/page'

/** A merchant has a shop in the mall, a local shop, or both. Each page is for one of them. */
export type StoreKind = 'mall' | 'o2o'

/** The state of a merchant's shop. Merchants can only manage shops with the status 2. */
export interface ManagedStore {
  id: Value
  shop_name: string
  status: Value
}

/** The index of a shop's list in windows with a list for each shop. The local shop comes first. */
export const listIndex = (kind: unknown) => (kind === 'mall' ? 1 : 0)

/** The kind of shop for a `type` parameter. 1: the shop in the mall. 0: the local shop. */
export const kindOf = (type: unknown): StoreKind => (Number(type) === 1 ? 'mall' : 'o2o')

/** A setting of one of the merchant's shops, from the stored user: `shopSetting('o2o', 'StoreId')`. */
export const shopSetting = (kind: StoreKind, name: string) => stored(kind + name)

/** Whether a merchant can manage a shop. If not, a popup says why. */
export function requireShop(kind: StoreKind, store: ManagedStore | '' | undefined): boolean {
  if (store && Number(store.status) === 2) return true
  const hint = {
    title: kind === 'mall' ? '自营店铺' : 'o2o店铺',
    rule: store ? '店铺状态异常' : '前往PC商家管理申请店铺',
    type: 'matter',
  }
  openPage('layer/hint', hint, { name: 'rule' })
  return false
}

export const tellNoStore = (kind: StoreKind) => H.toast(`暂无${kind === 'mall' ? '自营' : 'o2o'}店铺`)
