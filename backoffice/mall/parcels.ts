import { hour } from '../core/calendar.ts'
import type { Office } from '../office.ts'
import { caseOf } from '../trade/orders.ts'
import type { Order, Parcel, Receiver } from '../trade/state.ts'
import { findStore } from '../wares/shelves.ts'

/** The couriers. */
export const couriers = '顺丰速运 中通快递 圆通速递 韵达快递 申通快递 京东物流 中国邮政'
  .split(' ')
  .map((express_name, index) => ({ id: index + 1, express_name }))

export const courierById = (id: string | undefined) => couriers.find((courier) => courier.id === Number(id))
export const courierByName = (name: string | undefined) => couriers.find(({ express_name }) => express_name === name)

/** The stations of a parcel, by hours after it was sent. `progress` is the courier's code. */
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

/** The city of an address: 杭州 for "浙江省杭州市西湖区…". */
const cityIn = (address: string) => /^(?:.{2,8}?(?:省|自治区))?(.{2,8}?)市/.exec(address)?.[1] ?? '目的地'

/** The parcel for the buyer. After an exchange it is the one with the other goods. */
export const parcelOf = (office: Office, order: Order): Parcel | undefined =>
  caseOf(office, order)?.replacement ?? order.parcel

/** Where that parcel goes. For an exchange the buyer may have given another address. */
function receiverOf(office: Office, order: Order): Receiver | undefined {
  const { replacement, receiver } = caseOf(office, order) ?? {}
  return (replacement && receiver) ?? order.receiver
}

/** The stations that a parcel has passed, the latest first. */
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

/** The stations of the parcel for the buyer. `undefined` if nothing was sent yet. */
export function traceOf(office: Office, order: Order) {
  const parcel = parcelOf(office, order)
  return parcel && trace(office, parcel, storeCity(office, order), receiverOf(office, order) ?? {})
}

/** The parcel that buyer or merchant wait for. If goods are to come back, merchants wait for those. */
export function parcelFor(office: Office, order: Order, side: 'buyer' | 'merchant') {
  const claim = caseOf(office, order)
  const isComingBack = claim?.returnTo && (claim.state === 'agreed' || claim.state === 'sent')
  return side === 'merchant' && isComingBack
    ? { parcel: claim.parcel, from: cityIn(order.receiver?.address ?? ''), to: claim.returnTo }
    : { parcel: parcelOf(office, order), from: storeCity(office, order), to: receiverOf(office, order) }
}

/** A parcel for the pages that follow it. Before it is sent there is only the address. */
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
