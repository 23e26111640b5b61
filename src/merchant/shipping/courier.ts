import { choose, type Value } from '@/core'

/** A company that carries parcels. */
export interface Courier {
  id: Value
  express_name: string
}

export const courierName = (couriers: Courier[], id: Value | undefined) =>
  couriers.find((courier) => String(courier.id) === String(id))?.express_name ?? ''

/** Lets the merchant choose who carries a parcel. */
export const chooseCourier = (name: string) =>
  choose('mall-user/matter-logistics', { type: 'delverGoods', title: '物流公司', name })
