import { openPage, type Value } from '@/core'
import { on, onAnswer } from '@/engine/page'
import { regionNames } from '@/kit'

/** A delivery address of the user. */
export interface AddressRecord {
  id: Value
  name: string
  mobile: string
  province: string
  /** Empty if the district belongs directly to its province. */
  city: string
  district: string
  /** The street, the building and the door. */
  street: string
  /** 1: the default address. */
  status: Value
}

export const fullAddress = (address: AddressRecord) => [...regionNames(address), address.street].join('')

/**
 * Lets the user choose one of their addresses, for example for an order. Returns a function that opens the list of
 * them. `setAddress` is called with the chosen address, or with `undefined` if the user has deleted the one in use.
 *
 *     const chooseAddress = useAddressBook(
 *       () => address.value,
 *       (chosen) => (address.value = chosen),
 *     )
 */
export function useAddressBook(
  inUse: () => AddressRecord | undefined,
  setAddress: (address?: AddressRecord) => void,
  backName = 'payAddressAlter',
) {
  onAnswer<{ list: AddressRecord } | undefined>(backName, (answer) => setAddress(answer?.list))
  // The first address that the user adds is chosen, and a change of the one in use is taken over. That also works if
  // the user goes back without choosing one.
  on('win-address-sse', ({ list }) => {
    if (list && String(inUse()?.id ?? list.id) === String(list.id)) setAddress(list)
  })
  return () =>
    openPage('user/address', { title: '收货地址', type: 1, backName, address: inUse() }, { name: 'ruso-address' })
}
