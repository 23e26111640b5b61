import { hour } from '../core/calendar.ts'
import type { Office } from '../office.ts'
import { caseOf } from '../trade/orders.ts'
import type { Order, Parcel, Receiver } from '../trade/state.ts'
import { findStore } from '../wares/shelves.ts'

/** The companies that carry parcels. */
export const couriers = '顺丰速运 中通快递 圆通速递 韵达快递 申通快递 京东物流 中国邮政'
  .split(' ')
  .map((express_name, index) => ({ id: index + 1, express_name }))

export const courierById = (id: string | undefined) => couriers.find((courier) => courier.id === Number(id))
export const courierByName = (name: string | undefined) => couriers.find(({ express_name }) => express_name === name)

/** Where a parcel is after so many hours; `progress` is the courier's code for it. */
const stations: [hours: number, progress: number, text: (from: string, to: string) => string][] = [
  [1, 0, (from) => `【${from}】您的包裹已揽收`],
  [7, 1, (from) => `【${from}】快件已从转运中心发出`],
  [22, 1, (_, to) => `【${to}】快件已到达转运中心`],
  [40, 2, (_, to) => `【${to}】快递员正在为您派送`],
  [45, 3, (_, to) => `【${to}】快件已签收，感谢使用`],
]

const timeText = (seconds: number) => {
  const date = new Date(seconds * 1000)
  const two = (part: number) => String(part).padStart(2, '0')
  const day = [date.getFullYear(), two(date.getMonth() + 1), two(date.getDate())].join('-')
  return `${day} ${[date.getHours(), date.getMinutes(), date.getSeconds()].map(two).join(':')}`
}

/** "浙江省杭州市西湖区…" lies in 杭州. */
const cityIn = (address: string) => /^(?:.{2,8}?(?:省|自治区))?(.{2,8}?)市/.exec(address)?.[1] ?? '目的地'

/** The parcel that is on its way to the buyer of an order: after an exchange the second one. */
export const parcelOf = (office: Office, order: Order): Parcel | undefined =>
  caseOf(office, order)?.replacement ?? order.parcel

/** Where that parcel goes. Who exchanges something may name another address for the second one. */
function receiverOf(office: Office, order: Order): Receiver | undefined {
  const { replacement, receiver } = caseOf(office, order) ?? {}
  return (replacement && receiver) ?? order.receiver
}

/** Where a parcel has been, the latest first, and how far it has come. */
function trace(office: Office, parcel: Parcel, from: string, { address = '' }: Partial<Receiver>) {
  const to = cityIn(address)
  const passed = stations.filter(([hours]) => parcel.sent + hours * hour <= office.seconds())
  return {
    ...parcel,
    progress: passed.at(-1)?.[1] ?? -1,
    events: passed
      .map(([hours, , text]) => ({ time: timeText(parcel.sent + hours * hour), status: text(from || '始发地', to) }))
      .reverse(),
  }
}

const storeCity = (office: Office, { store }: Order) => findStore(office, store)?.city ?? ''

/** The same for the parcel of an order; nothing before the courier has it. */
export function traceOf(office: Office, order: Order) {
  const parcel = parcelOf(office, order)
  return parcel && trace(office, parcel, storeCity(office, order), receiverOf(office, order) ?? {})
}

/**
 * The parcel that one side of an order waits for: while goods are to come back, the merchant wants to know where those are.
 */
export function parcelFor(office: Office, order: Order, side: 'buyer' | 'merchant') {
  const one = caseOf(office, order)
  const isComingBack = one?.returnTo && (one.state === 'agreed' || one.state === 'sent')
  return side === 'merchant' && isComingBack
    ? { parcel: one.parcel, from: cityIn(order.receiver?.address ?? ''), to: one.returnTo }
    : { parcel: parcelOf(office, order), from: storeCity(office, order), to: receiverOf(office, order) }
}

/** A parcel as the pages read that follow it. Until it is on its way there is only the address. */
export function parcelRecord(
  office: Office,
  parcel: Parcel | undefined,
  from: string,
  receiver: Partial<Receiver> = {},
) {
  const { number = '', courier: expName = '' } = parcel ?? {}
  const { events: list = [], progress: deliverystatus = -1 } = parcel ? trace(office, parcel, from, receiver) : {}
  return {
    number,
    expName,
    address: receiver.address,
    address_name: receiver.name,
    address_mobile: receiver.mobile,
    wuliu: parcel ? { result: { number, expName, deliverystatus, list } } : '',
  }
}
