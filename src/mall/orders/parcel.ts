import type { Value } from '@/core'
import type { StoreContacts } from '../stores/record'

/** The courier's data: the state of the parcel, and its stations with the latest first. */
interface Trace {
  number?: string
  expName?: string
  deliverystatus?: Value
  list?: { time: string; status: string }[]
}

export interface ParcelRecord extends StoreContacts {
  number: string
  expName: string
  address: string
  address_name: string
  address_mobile: string
  wuliu?: { result?: Trace } | ''
}

interface Step {
  name: string
  texts: { status: string; time?: string }[]
  isLit: boolean
}

/** The steps of a parcel, the latest first. `deliverystatus` is -1 until the courier has the parcel. */
export function stepsOf({ deliverystatus = -1, list = [] }: Trace, address: string): Step[] {
  const progress = Number(deliverystatus)
  const step = (name: string, status: string, isLit = false): Step => ({ name, texts: [{ status }], isLit })
  return [
    step('收货地址', `【收货地址】${address}`, progress >= 3),
    ...(progress >= 1 ? [{ name: '运输中', texts: list, isLit: true }] : []),
    ...(progress >= 0
      ? [step('已揽件', '您的包裹已揽收', progress === 0), step('已出库', '您的包裹已出库'), step('已发货', '卖家发货')]
      : []),
    step('已下单', '您的订单待配货', progress < 0),
  ]
}
