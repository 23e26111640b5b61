import { openPage, stored, type Value } from '@/core'
import { H } from '@/engine/page'

/** A merchant runs a shop in the mall, one in town, or both. Each screen works on one of them. */
export type StoreKind = 'mall' | 'o2o'

/** How the server tells of the merchant's shop. Only one in the normal state, 2, can be worked on. */
export interface ManagedStore {
  id: Value
  shop_name: string
  status: Value
}

/** Windows with a list for each shop have the one in town first, and are told so by this number. */
export const listIndex = (kind: unknown) => (kind === 'mall' ? 1 : 0)

/** Their lists are told by the same number which shop they are of. */
export const kindOf = (type: unknown): StoreKind => (Number(type) === 1 ? 'mall' : 'o2o')

/** A setting of one of the shops, from the user's record: `shopSetting('o2o', 'StoreId')`. */
export const shopSetting = (kind: StoreKind, name: string) => stored(kind + name)

/** Whether a merchant can work on a shop. A hint tells why not. */
export function isOpen(kind: StoreKind, store: ManagedStore | '' | undefined): boolean {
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
