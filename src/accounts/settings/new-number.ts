import { changeStoredUser, pelDoaddTaskScoreVux, pelDoisNullVux, stored } from '@/core'
import { H, paramOf } from '@/engine/page'
import { useSave } from '@/kit'

interface NewNumber {
  mobile: string
  code: string
}

/**
 * Saves a phone number that was verified with an SMS code. It is the user's own or, for a merchant, that of a store.
 * `isFirst`: there was no number before.
 */
export function useNewNumber(isFirst: boolean, typed: () => NewNumber) {
  const { matter, shoptype, id, type } = paramOf('user/bind-phone', 'user/change-phone')
  const isStore = Number(matter) === 1

  const fields = () => {
    const { mobile, code } = typed()
    if (isStore) return { shoptype, id, type, list: mobile, code }
    return { mobile, id: isFirst ? 0 : 1, bintype: stored('loginType'), code }
  }

  function done({ data }: { data: unknown }) {
    // For a first number, a successful reply that has `data` is a refusal.
    if (isFirst && !pelDoisNullVux(data)) return false
    const { mobile } = typed()
    if (!isStore) changeStoredUser({ mobile })
    if (!isStore && isFirst) void pelDoaddTaskScoreVux('mobile')
    H.sendEvent('siteSuccess', { mobile })
  }

  // A first number brings points, and the user needs time to read that.
  const stay = isFirst ? 2000 : 1000
  return useSave(isStore ? 'Mall_Merchant_Order/storeEdit' : 'user/verification', fields, { done, stay })
}
