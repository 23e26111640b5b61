import { choose, type Value } from '@/core'

/** A courier company. */
export interface Courier {
  id: Value
  express_name: string
}

export const courierName = (couriers: Courier[], id: Value | undefined) =>
  couriers.find((courier) => String(courier.id) === String(id))?.express_name ?? ''

/** Opens the page on which the merchant chooses a courier. `name` is the present one. */
export const chooseCourier = (name: string) =>
  choose('mall-user/matter-logistics', { type: 'delverGoods', title: '物流公司', name })
