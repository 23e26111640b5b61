import { openPage, type Value } from '@/core'
import { on, onAnswer } from '@/engine/page'
import { regionNames } from '@/kit'

/** Where something is sent. */
export interface AddressRecord {
  id: Value
  name: string
  mobile: string
  province: string
  /** Empty where a district stands directly below its province. */
  city: string
  district: string
  /** Street, building and door. */
  street: string
  /** 1: taken when the user chooses none. */
  status: Value
}

export const fullAddress = (address: AddressRecord) => [...regionNames(address), address.street].join('')

/**
 * Lets a page that sends something have its address chosen from the user's own. `take` gets the chosen one, and nothing
 * when the one in use was deleted.
 *
 *     const chooseAddress = useAddressBook(
 *       () => address.value,
 *       (chosen) => (address.value = chosen),
 *     )
 */
export function useAddressBook(
  inUse: () => AddressRecord | undefined,
  take: (address?: AddressRecord) => void,
  backName = 'payAddressAlter',
) {
  onAnswer<{ list: AddressRecord } | undefined>(backName, (answer) => take(answer?.list))
  // Who had no address yet, or corrected the one in use, has chosen it, however soon they came back.
  on('win-address-sse', ({ list }) => {
    if (list && String(inUse()?.id ?? list.id) === String(list.id)) take(list)
  })
  return () =>
    openPage('user/address', { title: '收货地址', type: 1, backName, address: inUse() }, { name: 'ruso-address' })
}
