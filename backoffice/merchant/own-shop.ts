import type { StoreRules } from '../accounts/users.ts'
import { forUser, refuse, type ServerReply, type UserCall } from '../endpoints.ts'
import type { ShopLetter } from '../wares/goods.ts'
import { findStore } from '../wares/shelves.ts'
import type { Store } from '../wares/stores.ts'

/** The merchant's shop that a call is about, with the operator's rules for it. */
export interface OwnShop {
  store: Store
  letter: ShopLetter
  rules: StoreRules
}

export function ownShop({ office, user: { merchant } }: UserCall, kind: string | undefined): OwnShop | undefined {
  if (merchant?.status !== 1) return
  const isLocal = kind === 'o2o'
  const store = findStore(office, isLocal ? merchant.o2oStoreId : merchant.mallStoreId)
  return store && { store, letter: isLocal ? 'O' : 'Z', rules: merchant.rules[store.kind] }
}

/** Makes an endpoint for merchants. The field `shoptype` names the shop: `mall` or `o2o`. */
export const forShop = (answer: (call: UserCall, shop: OwnShop) => ServerReply) =>
  forUser((call) => {
    const shop = ownShop(call, call.fields.shoptype)
    return shop ? answer(call, shop) : refuse('店铺不存在')
  })
