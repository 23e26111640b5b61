import { changeStoredUser, pelDoaddTaskScoreVux, pelDoisNullVux, stored } from '@/core'
import { H, paramOf } from '@/engine/page'
import { useSave } from '@/kit'

interface NewNumber {
  mobile: string
  code: string
}

/**
 * Saves a phone number that an SMS code has proved: the account's own or, for a merchant, the one at which customers
 * reach the store. `isFirst`: there was none before.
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
    // The server has more than one way to say no.
    if (isFirst && !pelDoisNullVux(data)) return false
    const { mobile } = typed()
    if (!isStore) changeStoredUser({ mobile })
    if (!isStore && isFirst) void pelDoaddTaskScoreVux('mobile')
    H.sendEvent('siteSuccess', { mobile })
  }

  // The points that a first number brings are seen for a while.
  const stay = isFirst ? 2000 : 1000
  return useSave(isStore ? 'Mall_Merchant_Order/storeEdit' : 'user/verification', fields, { done, stay })
}
